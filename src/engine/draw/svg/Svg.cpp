/*
 * Parses SVG text and renders it in two passes. The constructor of `Shapes` walks the tree once
 * and notes shapes with the style of the groups around them, and gradients by id. The first pass
 * turns each shape into patches, which are flattened lines in pixels with an ink. The second fills
 * the bitmap band by band, going through the patches from back to front. Nodes and string views
 * point into the parsed document, which therefore has to outlive the shapes. Either pass may use
 * several threads.
 */
#include "engine/draw/svg/Svg.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/WorkerThreads.h"
#include "engine/draw/svg/Band.h"
#include "engine/draw/svg/StrokeStyle.h"
#include "engine/draw/svg/SvgNumbers.h"

#include <pugixml.hpp>

#include <atomic>
#include <map>
#include <string>

namespace {
constexpr float LargestSide = 8192;
// Limits the recursion of `Gather`. A group nested more deeply is left out with all its content.
constexpr int DeepestGroup = 32;
/// The most dashes in one picture, because more could fill the memory. A stroke that would exceed them is
/// drawn without gaps.
constexpr float MostDashes = 4000;
/// A picture with at most this many shapes and pixels is rendered by one thread, because waking others would
/// hardly save time.
constexpr std::size_t ManyShapes = 64;
constexpr int ManyPixels = 150'000;

using Node = pugi::xml_node;

/// Reads a number. Units are ignored, and "50%" gives 0.5.
float Number(std::string_view text, float otherwise = 0) {
    // Only the start of the text is read, so "12px" gives 12. Empty text, as from a missing
    // attribute, gives `otherwise`.
    const std::optional<float> number = SvgNumbers(text).Next();
    return !number ? otherwise : text.ends_with('%') ? *number / 100 : *number;
}

float Number(Node node, const char* name, float otherwise = 0) {
    return Number(node.attribute(name).value(), otherwise);
}

// Reads an opacity. A missing or unreadable one counts as 1, and "150%" is cut to 1.
float Share(std::string_view text) {
    return std::clamp(Number(text, 1), 0.f, 1.f);
}

// Stops at the first thing that isn't a number. `Transform` relies on this: from "10, 20)
// rotate(45)" it gets just 10 and 20.
std::vector<float> Numbers(std::string_view text) {
    std::vector<float> numbers;
    for (SvgNumbers list(text); const std::optional<float> number = list.Next();) numbers.push_back(*number);
    return numbers;
}

// Without exactly four numbers in `viewBox`, the view starts at (0, 0) and has the width and
// height of the tag. Those are 0 if they are missing, too.
Rect ViewBox(Node root) {
    const std::vector<float> box = Numbers(root.attribute("viewBox").value());
    if (box.size() == 4) return {box[0], box[1], box[2], box[3]};
    return {0, 0, Number(root, "width"), Number(root, "height")};
}

// `name` may have the end of the previous transform before it, as in "10, 20) rotate", so only its
// ending is compared. Other kinds, such as skewX, give a default `Affine`.
Affine OneTransform(std::string_view name, std::vector<float> n) {
    if (name.ends_with("scale") && n.size() == 1) n.push_back(n[0]);
    // Missing arguments become 0, so "translate(5)" moves by (5, 0). A single scale has been
    // doubled before this, or "scale(2)" would flatten the shape to no height.
    n.resize(6);
    if (name.ends_with("matrix")) return {{n[0], n[1]}, {n[2], n[3]}, {n[4], n[5]}};
    if (name.ends_with("translate")) return Affine::Move({n[0], n[1]});
    if (name.ends_with("scale")) return Affine::Scale({n[0], n[1]});
    // Moves the centre (n[1], n[2]) to the origin, turns, and moves it back. Without a centre,
    // both moves are by 0.
    if (name.ends_with("rotate"))
        return Affine::Place({n[1], n[2]}, n[0], {1, 1}) * Affine::Move({-n[1], -n[2]});
    return {};
}

Affine Transform(std::string_view text) {
    Affine all;
    for (std::size_t open; (open = text.find('(')) != text.npos;) {
        const std::string_view name = text.substr(0, open);
        text.remove_prefix(open + 1);
        // Multiplied from left to right, so the last transform in the text is applied to a point
        // first, as SVG demands.
        all = all * OneTransform(name, Numbers(text));
    }
    return all;
}

/// The attributes that an SVG element inherits from the elements around it.
struct Style {
    Affine toPixels;
    std::string_view fill = "#000";
    std::string_view stroke = "none";
    float opacity = 1;
    float fillOpacity = 1;
    float strokeOpacity = 1;
    bool isEvenOdd = false;
    StrokeStyle pen;

    // Works on a copy, so an element's attributes reach its children but not its siblings.
    Style Within(Node node) const {
        Style style = *this;
        for (const pugi::xml_attribute attribute : node.attributes())
            style.Set(attribute.name(), attribute.value());
        return style;
    }

private:
    // `transform` and `opacity` add to what is inherited, while the other attributes replace it.
    // Opacity 0.5 in a group and 0.5 in its shape give 0.25. It is applied to each shape
    // separately, so overlapping shapes of a translucent group show through each other.
    void Set(std::string_view name, std::string_view value) {
        if (name == "transform") toPixels = toPixels * Transform(value);
        if (name == "opacity") opacity *= Share(value);
        if (name == "fill") fill = value;
        if (name == "fill-opacity") fillOpacity = Share(value);
        if (name == "fill-rule") isEvenOdd = value == "evenodd";
        if (name == "stroke") stroke = value;
        if (name == "stroke-opacity") strokeOpacity = Share(value);
        if (name == "stroke-width") pen.width = Number(value);
        if (name == "stroke-linejoin")
            pen.join = value == "round"   ? StrokeStyle::Join::Round
                       : value == "bevel" ? StrokeStyle::Join::Bevel
                                          : StrokeStyle::Join::Miter;
        if (name == "stroke-linecap")
            pen.cap = value == "round"    ? StrokeStyle::Cap::Round
                      : value == "square" ? StrokeStyle::Cap::Square
                                          : StrokeStyle::Cap::Butt;
        if (name == "stroke-dasharray") {
            // "none" has no numbers and so leaves the list empty, which ends inherited dashes.
            pen.dashes = Numbers(value);
            for (float& length : pen.dashes) length = std::abs(length);
        }
    }
};

Outline OutlineOf(Node node) {
    const std::string_view kind = node.name();
    const auto pair = [node](const char* x, const char* y) {
        return Vector2(Number(node, x), Number(node, y));
    };
    // The blank in front keeps neighbouring numbers apart: without it, "1" and "2" would be read
    // as 12.
    const auto text = [node](const char* name) { return std::string(" ") + node.attribute(name).value(); };
    if (kind == "path") return Outline::OfPath(node.attribute("d").value());
    if (kind == "circle") return Outline::OfEllipse(pair("cx", "cy"), pair("r", "r"));
    if (kind == "ellipse") return Outline::OfEllipse(pair("cx", "cy"), pair("rx", "ry"));
    // Lines and polygons are rewritten as path text, because a path takes further points after "M"
    // as lines: "M 0 0 5 5" goes from (0, 0) to (5, 5).
    if (kind == "line") return Outline::OfPath("M" + text("x1") + text("y1") + text("x2") + text("y2"));
    if (kind == "polyline") return Outline::OfPath("M" + text("points"));
    if (kind == "polygon") return Outline::OfPath("M" + text("points") + "Z");
    if (kind != "rect") return {};
    // If only one of `rx` and `ry` is given, it counts for both. With neither, the corners are
    // square.
    const float radius = Number(node, "rx", Number(node, "ry"));
    return Outline::OfBox(
        {Number(node, "x"), Number(node, "y"), Number(node, "width"), Number(node, "height")},
        {radius, Number(node, "ry", radius)});
}

/// Makes the ink of an SVG gradient, or none if it has no colours. The gradient's coordinates are shares of
/// `box`, the shape's bounds. A radial gradient stays round even if the box isn't square.
std::optional<ShapePaint> GradientInk(Node gradient, const Rect& box, const Affine& toPixels, float opacity) {
    std::vector<ShapePaint::Stop> stops;
    for (const Node stop : gradient.children("stop")) {
        Color color{0, 0, 0};
        Color::Parse(stop.attribute("stop-color").value(), color);
        stops.push_back(
            {Number(stop, "offset"), color.WithAlpha(Share(stop.attribute("stop-opacity").value()))});
    }
    if (stops.empty()) return {};
    // Converts shares of the box to the shape's units. In a box with x = 10 and width 200, "25%"
    // and "0.25" both give x = 60.
    const auto point = [&](const char* x, const char* y, Vector2 otherwise) {
        return Vector2(box.x, box.y) +
               box.Size() * Vector2(Number(gradient, x, otherwise.x), Number(gradient, y, otherwise.y));
    };
    if (std::string_view(gradient.name()) == "radialGradient") {
        // The diagonal divided by √2 is the side for a square box, and a mean of both sides
        // otherwise. A box of 100 by 100 has a radius of 50 by default.
        const float radius = Number(gradient, "r", 0.5f) * box.Size().Length() / std::sqrt(2.f);
        const Affine place = Affine::Place(point("cx", "cy", {0.5f, 0.5f}), 0, {radius, radius});
        return ShapePaint(ShapePaint::Gradient::Radial, stops, opacity, toPixels * place);
    }
    const Vector2 from = point("x1", "y1", {0, 0}), way = point("x2", "y2", {1, 0}) - from;
    // The second axis is `way` turned by a right angle, so the colours change straight along `way`
    // even if the box isn't square.
    return ShapePaint(ShapePaint::Gradient::Linear, stops, opacity,
                      toPixels * Affine{way, {-way.y, way.x}, from});
}

/// The shapes of an SVG file, from back to front.
class Shapes {
public:
    Shapes(Node root, const Affine& toPixels) {
        Style style;
        style.toPixels = toPixels;
        Gather(root, style, 0);
    }

    std::size_t Count() const { return _shapes.size(); }

    /// Returns the areas to fill for one shape: the shape itself, and its stroke.
    std::vector<Patch> Patches(std::size_t index) const {
        // The shape's own attributes are applied here and not in `Gather`, so that this work can
        // be shared among threads. The method must therefore change nothing but the atomic
        // `_dashes`.
        const auto& [node, inherited] = _shapes[index];
        Style style = inherited.Within(node);
        const Outline outline = OutlineOf(node);
        const std::vector<Polyline> lines = outline.Flattened(style.toPixels);
        // The pen has one scale for both directions. A picture stretched by 2 and 4 has its
        // strokes widened by 3.
        const float scale = (style.toPixels.xAxis.Length() + style.toPixels.yAxis.Length()) / 2;
        std::vector<Patch> patches;
        if (auto ink = InkOf(style.fill, style.opacity * style.fillOpacity, outline, style.toPixels))
            patches.emplace_back(lines, std::move(*ink), style.isEvenOdd);
        if (auto ink = InkOf(style.stroke, style.opacity * style.strokeOpacity, outline, style.toPixels)) {
            if (!HasRoomFor(style.pen.CountDashes(lines, scale))) style.pen.dashes.clear();
            // Comes after the fill, so that the stroke lies on top. The even-odd rule is off,
            // because it would leave holes where the border overlaps itself.
            patches.emplace_back(style.pen.Trace(lines, scale), std::move(*ink), false);
        }
        return patches;
    }

private:
    // Gradients are noted wherever they stand, even after the shapes that use them, because
    // `InkOf` looks them up only when the whole tree has been gathered. An element of an unknown
    // kind also becomes a shape, with an empty outline.
    void Gather(Node group, const Style& inherited, int depth) {
        const Style style = inherited.Within(group);
        for (const Node node : group.children()) {
            const std::string_view kind = node.name();
            if (kind.ends_with("Gradient")) {
                _gradients[node.attribute("id").value()] = node;
            } else if (kind == "g" || kind == "defs") {
                if (depth < DeepestGroup) Gather(node, style, depth + 1);
            } else if (std::string_view(group.name()) != "defs") {
                _shapes.emplace_back(node, style);
            }
        }
    }

    // Returns no ink for "none", an unreadable colour or an unknown gradient, and the area is then
    // skipped. For "url(#sky)", the link has 5 characters and the bracket is at 8, which leaves
    // the 3 characters "sky".
    std::optional<ShapePaint> InkOf(std::string_view paint, float opacity, const Outline& outline,
                                    const Affine& toPixels) const {
        constexpr std::string_view link = "url(#";
        if (paint.starts_with(link)) {
            const auto found = _gradients.find(paint.substr(link.size(), paint.find(')') - link.size()));
            if (found == _gradients.end()) return {};
            return GradientInk(found->second, outline.Bounds(), toPixels, opacity);
        }
        Color color;
        if (paint == "none" || !Color::Parse(paint, color)) return {};
        return ShapePaint(color.WithAlpha(color.a * opacity));
    }

    bool HasRoomFor(float dashes) const {
        // A stroke that is too large by itself isn't added, so it takes no room from others. After
        // 3000 dashes, a stroke with 1500 brings the sum to 4500 and loses its gaps, as do all
        // later ones.
        return dashes > 0 && dashes < MostDashes && (_dashes += dashes) < MostDashes;
    }

    std::vector<std::pair<Node, Style>> _shapes;
    mutable std::atomic<float> _dashes = 0; ///< dashes so far; atomic, as several threads add to it
    std::map<std::string_view, Node> _gradients;
};

// The pieces may run at the same time and in any order, so each may write only to what is its own.
void Each(std::size_t count, bool isMuch, const std::function<void(std::size_t)>& piece) {
    if (isMuch) return WorkerThreads::ParallelFor(count, piece);
    for (std::size_t i = 0; i < count; ++i) piece(i);
}
} // namespace

bool Svg::Is(std::string_view text) {
    return text.substr(0, 4096).find("<svg") != text.npos;
}

Vector2 Svg::Size(std::string_view text) {
    if (!Is(text) || text.rfind("</svg>") == text.npos) return {}; // no SVG, or one that is cut off
    // Parses only the opening tag, closed with "/>", to spare the time for the whole document.
    text.remove_prefix(text.find("<svg"));
    pugi::xml_document tag;
    tag.load_string((std::string(text.substr(0, text.find('>'))) + "/>").c_str());
    Vector2 size(Number(tag.first_child(), "width"), Number(tag.first_child(), "height"));
    if (!(size.x > 0 && size.y > 0)) size = ViewBox(tag.first_child()).Size();
    return size.x > 0 && size.y > 0 && size.x <= LargestSide && size.y <= LargestSide ? size : Vector2();
}

std::shared_ptr<Bitmap> Svg::Draw(std::string_view text, int width, int height) {
    auto bitmap = std::make_shared<Bitmap>(width, height);
    pugi::xml_document document;
    document.load_buffer(text.data(), text.size());
    const Node root = document.child("svg");
    const Rect view = ViewBox(root);
    // Also the way out for text that can't be parsed: without a root, all numbers of the view are
    // 0.
    if (view.Empty()) return bitmap;
    const Vector2 scale(static_cast<float>(width) / view.width, static_cast<float>(height) / view.height);
    const Shapes shapes(root, Affine::Scale(scale) * Affine::Move({-view.x, -view.y}));
    const bool hasManyShapes = shapes.Count() > ManyShapes;

    // Each shape has its own slot from the start. Threads can fill the slots without a lock, and
    // the order from back to front is kept whichever ends first.
    std::vector<std::vector<Patch>> patches(shapes.Count());
    Each(patches.size(), hasManyShapes, [&](std::size_t shape) { patches[shape] = shapes.Patches(shape); });
    // Rounded up, so that the last rows get a band even if they don't fill it.
    const auto bands = static_cast<std::size_t>((bitmap->Height() + Band::Height - 1) / Band::Height);
    Each(bands, hasManyShapes || bitmap->Width() * bitmap->Height() > ManyPixels, [&](std::size_t index) {
        Band band(*bitmap, static_cast<int>(index) * Band::Height);
        for (const std::vector<Patch>& ofShape : patches)
            for (const Patch& patch : ofShape) band.Fill(patch);
    });
    bitmap->Finish();
    return bitmap;
}
