/*
 * Holds the GLSL of two programs, one for rectangles and one for lenses. For a rectangle, the
 * vertex shader picks a corner by its number and passes on the place in the bitmap, from which the
 * fragment shader computes the colour. Colours leave it multiplied by their alpha, as the blending
 * set by GraphicsCard expects. The texts have no version line, because Gl::NewProgram puts it
 * before them, and GraphicsCard looks up some uniforms by name, so both sides must agree.
 */
#pragma once

/// The shaders of the graphics card, in GLSL. They repeat what Painter, PixelBlending and Lens do.
/// Coordinates are pixels, with row 0 at the top. In bitmaps and colours, blue is the first byte.
struct Shaders {
    /// Vertex shader: one rectangle for each instance. Its inputs are the members of GraphicsCard::Quad, in
    /// their order.
    static constexpr const char* QuadCorners = R"(
        uniform vec2 screen;
        layout(location = 0) in vec4 where;
        layout(location = 1) in vec4 inSpot;
        layout(location = 2) in vec2 start;
        layout(location = 3) in vec4 steps;
        layout(location = 4) in vec4 inColor;
        layout(location = 5) in vec4 inFlashColor;
        layout(location = 6) in vec3 inLook;
        layout(location = 7) in mat4 inCorners;
        out vec2 at; // in the bitmap, from the middle of its first pixel
        flat out vec4 spot, color, flashColor, bottomLeft, topLeft, topRight, bottomRight;
        flat out vec3 look;

        void main() {
            vec2 corner = mix(where.xy, where.zw, vec2(gl_VertexID & 1, gl_VertexID >> 1));
            gl_Position = vec4(corner / screen * 2.0 - 1.0, 0.0, 1.0);
            at = start + mat2(steps) * (corner - 0.5);
            spot = inSpot;
            color = inColor.bgra;
            flashColor = inFlashColor.bgra;
            look = inLook;
            bottomLeft = inCorners[0].bgra;
            topLeft = inCorners[1].bgra;
            topRight = inCorners[2].bgra;
            bottomRight = inCorners[3].bgra;
        })";

    // Computes a pixel in the order grey, flash, tint, light. An empty `spot` gives white, so that
    // only the colours count. The clamp stops at the middle of the border pixel, -1 + 0.5 = -0.5,
    // so filtering fades the bitmap's edge without reaching its neighbours in the texture. The
    // weights 77, 150 and 29 add up to 256: opaque white at full grey becomes (205 + 40) / 256,
    // about 0.96. The 40 is multiplied by alpha, so clear pixels stay clear.
    static constexpr const char* QuadPixels = R"(
        uniform sampler2D bitmaps;
        in vec2 at;
        flat in vec4 spot, color, flashColor, bottomLeft, topLeft, topRight, bottomRight;
        flat in vec3 look;
        out vec4 result;

        void main() {
            float grey = look.x, flash = look.y, light = look.z;
            vec2 size = spot.zw - spot.xy;
            vec2 place = clamp(at, vec2(-1.0), size) + 0.5; // no further than the clear border
            vec4 pixel = texture(bitmaps, (spot.xy + place) / vec2(textureSize(bitmaps, 0))).bgra;
            if (size.x == 0.0) pixel = vec4(1.0);

            float brightness = dot(pixel.rgb, vec3(77.0, 150.0, 29.0) / 256.0);
            pixel.rgb = mix(pixel.rgb, vec3(brightness * 205.0 + pixel.a * 40.0) / 256.0, grey);
            pixel.rgb = mix(pixel.rgb, flashColor.rgb * pixel.a, flash);

            vec2 share = clamp(place / max(size, 1.0), 0.0, 1.0);
            vec4 tint = mix(mix(topLeft, topRight, share.x), mix(bottomLeft, bottomRight, share.x), share.y);
            result = pixel * vec4(tint.rgb * tint.a, tint.a) * color;
            result.a *= 1.0 - light; // what covers nothing is added
        })";

    // Corners 0 to 3 become (-1, -1), (1, -1), (-1, 1) and (1, 1), which is the whole viewport. It
    // needs no inputs, as GraphicsCard::Bend sets the viewport to the lens's bounds.
    static constexpr const char* LensCorners = R"(
        void main() {
            gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0, 0.0, 1.0);
        })";

    // Magnifies by reading each pixel from a place nearer to the middle. With radius 100 and power
    // 1, a pixel 50 from the middle has bulge 0.75 and reads from 50 / 1.5625 = 32. At the radius,
    // the bulge is 0 and pixels stay in place, so no seam shows. `gl_FragCoord` counts from the
    // picture's corner, not the viewport's, and is 0.5 in the middle of the first pixel, hence the
    // - 0.5 and the later + 0.5.
    static constexpr const char* LensPixels = R"(
        uniform sampler2D drawn;
        uniform vec4 lens; // middle, radius, power
        out vec4 result;

        void main() {
            vec2 way = gl_FragCoord.xy - 0.5 - lens.xy;
            float bulge = max(0.0, 1.0 - dot(way, way) / (lens.z * lens.z));
            vec2 source = lens.xy + way / (1.0 + lens.w * bulge * bulge);
            result = texture(drawn, (source + 0.5) / vec2(textureSize(drawn, 0)));
        })";
};
