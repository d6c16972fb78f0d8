#include "engine/draw/Picture.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/draw/svg/Svg.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <vector>

namespace {
/// The memory limit for rendered pictures on a screen of 720 x 1280, in bytes.
constexpr std::size_t PlentyOfBytes = 48 << 20;
constexpr int LargestSide = 2560;

/// While a picture grows or shrinks, a bitmap of 0.9 to 1.7 times the wanted size is good enough.
constexpr float LeastShare = 0.9f, MostShare = 1.7f;
constexpr float NearlyRight = 0.06f;
constexpr float Headroom = 1.4f;
constexpr std::size_t CostlyText = 12'000;
constexpr float CostlyArea = 500'000;
/// An SVG whose longer side exceeds this counts as scenery: it isn't expected to grow on the screen.
constexpr float SideOfScenes = 1200;
constexpr float BlankSide = 16;

std::size_t bytesInUse = 0;

bool IsAllWhite(const Bitmap& bitmap) {
    for (int y = 0; y < bitmap.Height(); ++y)
        if (std::count(bitmap.Row(y), bitmap.Row(y) + bitmap.Width(), 0xffffffffu) < bitmap.Width())
            return false;
    return true;
}

bool IsNumber(const Json& value) {
    return value.Type() == JsonType::Number;
}

const std::map<std::string, Margins, std::less<>>& SliceTable() {
    static const auto table = [] {
        std::map<std::string, Margins, std::less<>> margins;
        const std::string file = Folders::Assets() + "/img/ui/slices.json";
        const std::optional<std::string> text = Files::TryReadText(file);
        if (!text) return margins;
        std::string fault;
        const Json json = Json::Parse(*text, fault);
        if (!fault.empty()) WriteLog(LogKind::Error, "Slices of pictures can't be read", file + ":" + fault);
        for (const auto& [name, value] : json.Members()) {
            const auto& sides = value.Elements();
            if (sides.size() != 4 || !std::ranges::all_of(sides, IsNumber)) {
                WriteLog(LogKind::Error, "Slices are four numbers: " + name, file);
                continue;
            }
            const auto side = [&](int i) { return static_cast<float>(sides[i].Real()); };
            margins["ui/" + name] = {side(0), side(1), side(2), side(3)};
        }
        return margins;
    }();
    return table;
}
} // namespace

/// The image that several handles share: the text of an SVG or the pixels of any other image, and the bitmaps
/// that were rendered from it.
struct Picture::File {
    /// A rendered bitmap, whose longer side has `length` pixels.
    struct Drawn {
        int length;
        std::shared_ptr<Bitmap> bitmap;
        unsigned lastFrame;
    };

    std::string path;
    std::string svg;
    std::shared_ptr<Bitmap> original;
    Vector2 size;
    bool isBlank = false;
    bool isSoft = false; ///< an SVG that is stretched instead of rendered larger, such as a glow
    BitmapSizes steps;
    std::vector<Drawn> drawn;

    File() { All().insert(this); }
    ~File() {
        for (const Drawn& one : drawn) Forget(one);
        All().erase(this);
    }
    File(const File&) = delete;

    static std::set<File*>& All() {
        // Never freed: static pictures still use it when the program ends.
        static auto& all = *new std::set<File*>;
        return all;
    }

    static std::shared_ptr<File> Read(std::string bytes) {
        auto file = std::make_shared<File>();
        if (!Svg::Is(bytes)) {
            file->original = Bitmap::Decode(bytes);
            if (!file->original) return nullptr;
            file->size = Vector2(file->original->Width(), file->original->Height());
            return file;
        }
        file->size = Svg::Size(bytes);
        if (file->size == Vector2()) return nullptr;
        file->svg = std::move(bytes);
        file->isSoft = file->svg.starts_with(R"(<svg class="soft")");
        file->isBlank = file->size.x <= BlankSide && file->size.y <= BlankSide && IsAllWhite(*file->Draw(1));
        return file;
    }

    std::shared_ptr<const Bitmap> ForScale(float scale) {
        if (original && scale >= 0.99f) return original;
        const float longest = std::max(size.x, size.y);
        const int length =
            std::min(LargestSide, LengthFor(std::min(scale * longest, float(LargestSide)), longest));
        for (Drawn& one : drawn)
            if (one.length == length) {
                one.lastFrame = BitmapSizes::Frame();
                return one.bitmap;
            }
        const float share = static_cast<float>(length) / longest;
        MakeRoomFor(static_cast<std::size_t>(size.x * share * size.y * share) * sizeof(std::uint32_t));
        drawn.push_back({length, Draw(share), BitmapSizes::Frame()});
        bytesInUse += drawn.back().bitmap->Bytes();
        return drawn.back().bitmap;
    }

    /// Frees rendered bitmaps if `bytes` more would exceed the memory limit. Bitmaps of a size that their
    /// picture no longer uses go first, then those that were shown longest ago. What the last frame showed
    /// stays.
    static void MakeRoomFor(std::size_t bytes) {
        const std::size_t plenty = BitmapSizes::RoomFor(PlentyOfBytes);
        if (bytesInUse + bytes <= plenty) return;
        struct Old {
            unsigned frame;
            File* file;
            int length;
        };
        std::vector<Old> all;
        for (File* file : All()) {
            unsigned last = 0;
            for (const Drawn& one : file->drawn) last = std::max(last, one.lastFrame);
            for (const Drawn& one : file->drawn)
                if (one.lastFrame + 1 < BitmapSizes::Frame())
                    all.push_back({one.lastFrame < last ? 0 : one.lastFrame, file, one.length});
        }
        std::ranges::stable_sort(all, {}, &Old::frame);
        for (const Old& old : all) {
            if (bytesInUse + bytes <= plenty / 8 * 7) return;
            old.file->Drop([&](const Drawn& one) { return one.length == old.length; });
        }
    }

    template <class Fits>
    void Drop(Fits fits) {
        std::erase_if(drawn, [&](const Drawn& one) {
            const bool goes = fits(one);
            if (goes) Forget(one);
            return goes;
        });
    }

private:
    int LengthFor(float wanted, float longest) {
        if (isSoft && wanted > longest) return static_cast<int>(longest);
        const int exact = BitmapSizes::Whole(wanted), rest = BitmapSizes::AtRest(longest);
        const int nearest = NearestTo(exact);
        const float share = static_cast<float>(nearest) / wanted;
        const bool isNearlyRight = std::abs(share - 1) < NearlyRight;
        using enum BitmapSizes::Patience;
        if (steps.IsSteady(wanted, longest, isNearlyRight ? Much : Little)) return exact;
        if (share >= LeastShare && share <= MostShare) return nearest;

        // A picture that is drawn smaller than its own size is most likely growing to it. So a new bitmap
        // often has more pixels than needed now.
        const bool isScene = !svg.empty() && longest > SideOfScenes;
        if (nearest == 0) return IsCostly() && !isScene ? std::max(exact, rest) : exact;
        if (IsCostly()) return share > 1 || nearest >= rest ? nearest : std::max(exact, rest);
        if (share < 1 && exact < rest) return std::min(rest, BitmapSizes::Step(wanted * Headroom, longest));
        return BitmapSizes::Step(wanted, longest);
    }

    /// True if rendering this SVG takes too long to repeat it while the picture grows or shrinks.
    bool IsCostly() const {
        return svg.size() > CostlyText || (!svg.empty() && size.x * size.y > CostlyArea);
    }

    /// Returns the length of the rendered bitmap that suits `wanted` best, or 0 if there is none. One pixel
    /// too few counts as much as seven too many.
    int NearestTo(int wanted) const {
        const auto miss = [wanted](const Drawn& one) {
            const float share = static_cast<float>(one.length) / static_cast<float>(wanted);
            return share < 1 ? (1 - share) / (1 - LeastShare) : (share - 1) / (MostShare - 1);
        };
        return drawn.empty() ? 0 : std::ranges::min_element(drawn, {}, miss)->length;
    }

    static void Forget(const Drawn& one) { bytesInUse -= one.bitmap->Bytes(); }

    std::shared_ptr<Bitmap> Draw(float scale) const {
        const int width = std::max(1, static_cast<int>(std::lround(size.x * scale)));
        const int height = std::max(1, static_cast<int>(std::lround(size.y * scale)));
        return original ? original->Resized(width, height) : Svg::Draw(svg, width, height);
    }
};

struct Picture::Shown {
    std::shared_ptr<File> file;
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
    Margins slices;
};

namespace {
template <class T>
std::map<std::string, T, std::less<>>& Loaded() {
    static std::map<std::string, T, std::less<>> loaded;
    return loaded;
}
} // namespace

Picture Picture::Load(std::string_view path) {
    // A part of the path may come from the server. The path must not lead out of the folder `img`.
    if (path.empty() || path.front() == '/' || path.find("..") != path.npos || path.find('\\') != path.npos)
        return {};
    auto& loaded = Loaded<Picture>();
    if (const auto found = loaded.find(path); found != loaded.end()) return found->second;
    for (const char* ending : {".svg", ".png"}) {
        const std::string name = Folders::Asset("img/" + std::string(path) + ending);
        if (!Files::Exists(name)) continue;
        std::optional<std::string> bytes = Files::TryReadBytes(name);
        std::shared_ptr<File> file = bytes ? File::Read(std::move(*bytes)) : nullptr;
        if (!file) {
            WriteLog(LogKind::Error, "This is no picture", name);
            return loaded.emplace(path, Picture()).first->second; // cached: the error is logged only once
        }
        file->path = path;
        auto shown = std::make_shared<Shown>();
        shown->file = std::move(file);
        if (const auto margins = SliceTable().find(path); margins != SliceTable().end())
            shown->slices = margins->second;
        return loaded.emplace(path, Picture(std::move(shown))).first->second;
    }
    LogMessage("There is no picture " + std::string(path));
    return {};
}

Picture Picture::Decode(std::string_view bytes) {
    std::shared_ptr<File> file = File::Read(std::string(bytes));
    if (!file) return {};
    auto shown = std::make_shared<Shown>();
    shown->file = std::move(file);
    return Picture(std::move(shown));
}

Picture Picture::DecodeForeign(std::string_view bytes) {
    constexpr int largestSide = 2048, largestKept = 512;
    const Vector2Int size = Bitmap::PhotoSize(bytes);
    const int longest = std::max(size.x, size.y);
    if (longest > largestSide) return {};
    const std::shared_ptr<Bitmap> bitmap = Bitmap::Decode(bytes);
    if (!bitmap || longest <= largestKept) return From(bitmap);
    const auto kept = [&](int side) { return std::max(side * largestKept / longest, 1); };
    return From(bitmap->Resized(kept(size.x), kept(size.y)));
}

Picture Picture::From(std::shared_ptr<Bitmap> bitmap) {
    if (!bitmap) return {};
    auto shown = std::make_shared<Shown>();
    shown->file = std::make_shared<File>();
    shown->file->size = Vector2(bitmap->Width(), bitmap->Height());
    shown->file->original = std::move(bitmap);
    return Picture(std::move(shown));
}

void Picture::FreeUnused() {
    std::erase_if(Loaded<Picture>(), [](const auto& entry) { return entry.second._shown.use_count() == 1; });
}

const std::string& Picture::Path() const {
    static const std::string none;
    return _shown ? _shown->file->path : none;
}
Vector2 Picture::Size() const {
    return _shown ? _shown->file->size : Vector2();
}
Vector2 Picture::WorldSize() const {
    return _shown ? Size() / _shown->pixelsPerUnit : Vector2();
}
float Picture::PixelsPerUnit() const {
    return _shown ? _shown->pixelsPerUnit : 100;
}
Vector2 Picture::Pivot() const {
    return _shown ? _shown->pivot : Vector2(0.5f, 0.5f);
}
const Margins& Picture::Slices() const {
    static const Margins none;
    return _shown ? _shown->slices : none;
}

Picture Picture::With(Vector2 pivot, float pixelsPerUnit) const {
    if (!_shown) return {};
    auto shown = std::make_shared<Shown>(*_shown);
    shown->pivot = pivot;
    if (pixelsPerUnit > 0) shown->pixelsPerUnit = pixelsPerUnit;
    return Picture(std::move(shown));
}

Picture Picture::With(Margins slices) const {
    if (!_shown) return {};
    auto shown = std::make_shared<Shown>(*_shown);
    shown->slices = slices;
    return Picture(std::move(shown));
}

bool Picture::IsBlank() const {
    return _shown && _shown->file->isBlank;
}

std::shared_ptr<const Bitmap> Picture::ForScale(float scale) const {
    return _shown ? _shown->file->ForScale(scale) : nullptr;
}

std::shared_ptr<const Bitmap> Picture::Pixels() const {
    if (!_shown) return nullptr;
    const File& file = *_shown->file;
    if (file.original) return file.original;
    return Svg::Draw(file.svg, std::lround(file.size.x), std::lround(file.size.y));
}

std::string Picture::EncodePng() const {
    const std::shared_ptr<const Bitmap> pixels = Pixels();
    return pixels ? pixels->EncodePng() : std::string();
}

void Picture::DropOld() {
    if (const unsigned frame = BitmapSizes::Forgotten())
        for (File* file : File::All())
            file->Drop([frame](const File::Drawn& one) { return one.lastFrame <= frame; });
    File::MakeRoomFor(0);
}
