#pragma once

#include <string>

namespace runtime {

constexpr auto VERTEX_SHADER = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 point;
layout(location = 2) in vec4 color;
layout(location = 3) in uint slot;
uniform vec4 space;
out vec2 at;
flat out vec4 tint;
flat out uint chosen;

void main()
{
    // Rounds to the 256th parts of a pixel in which drivers count, because drivers round halves in more than one way.
    vec2 corner = floor(place * 256.0 + 0.5) / 256.0;
    gl_Position = vec4(corner * space.xy + space.zw, 0, 1);
    at = point;
    tint = color;
    chosen = slot;
}
)";

// BODY is replaced by the lines that set the colour.
constexpr auto FRAGMENT_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D textures[8];
uniform mat4 colors;
uniform vec4 added;
uniform vec2 spread;
uniform float strength;
in highp vec2 at;
flat in vec4 tint;
flat in uint chosen;
out vec4 color;

void main()
{
    BODY
}
)";

// Leaves out pixels that are rather transparent, so that a mask covers only the solid ones.
constexpr auto MARK = "if (color.a < 0.5) discard;";

constexpr auto CHANGE_COLORS = R"(
    vec4 plain = color.a > 0.0 ? vec4(color.rgb / color.a, color.a) : vec4(0);
    plain = clamp(colors * plain + added, 0.0, 1.0);
    color = vec4(plain.rgb * plain.a, plain.a);)";

// Blurs in one direction. `spread` is the step between two samples, a quarter of the standard deviation. With a
// `strength` above 0, draws the blurred shape in the colour of `tint`, for shadows and glows.
constexpr auto BLUR = R"(
    float whole = 0.0;
    color = vec4(0);
    for (int i = -12; i <= 12; ++i) {
        float part = exp(-float(i * i) / 32.0);
        color += part * texture(textures[0], at + spread * float(i));
        whole += part;
    }
    color /= whole;
    color = strength > 0.0 ? tint * min(color.a * strength, 1.0) : color * tint;)";

}
