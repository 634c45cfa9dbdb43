// A colour as shaders take it: renderer->properties["_Color"] = ToVec4(color);
#pragma once
#include "engine/Renderer.h"

namespace game {

inline engine::Vec4 ToVec4(const engine::Color& color) {
    return {color.r, color.g, color.b, color.a};
}

}  // namespace game
