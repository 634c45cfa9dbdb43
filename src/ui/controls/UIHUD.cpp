/*
 * A setter only stores its value and marks the component dirty. The next Refresh, from awake,
 * onEnable or update, clears the mark and lets the subclass write to its mesh or renderer, so
 * several changes between two refreshes cost one write.
 */
#include "ui/controls/UIHUD.h"

#include "engine/Named.h"

namespace game {

void UIHUDBase::awake() {
    const auto renderers = object().getAll<Renderer>(true);
    if (!targetRenderer && !renderers.empty()) targetRenderer = Ref<Renderer>(renderers.front());
    Refresh();
}
bool UIHUDBase::Refresh() {
    if (!std::exchange(m_dirty, false)) return false;
    Apply();
    return true;
}

void UIHUDLabel::Apply() {
    if (auto* mesh = object().get<TextMesh>()) mesh->text = m_text;
}
void UIHUDNumber::Apply() {
    if (targetRenderer) targetRenderer->properties["_NumberIndex"] = m_number;
}

// Atlases count from the top of the texture, shaders from its bottom.
static Vec4 PlaceOf(const Atlas* atlas, const std::string& spriteName) {
    if (!atlas || atlas->width < 1 || atlas->height < 1) return {};
    const auto sprite = atlas->sprites.find(spriteName);
    if (sprite == atlas->sprites.end()) return {};
    const Rect& at = sprite->second;
    const float width = static_cast<float>(atlas->width), height = static_cast<float>(atlas->height);
    // A sprite of 64 by 32 at 128, 0 in an atlas of 256 by 256 gives 0.25, -0.125, 0.5, 1. The
    // height is negative because the position is the sprite's top edge.
    return {at.width / width, -at.height / height, at.x / width, 1 - at.y / height};
}
void UIHUDSprite::Apply() {
    m_spriteUV = PlaceOf(m_atlas, m_spriteName);
    if (targetRenderer) targetRenderer->properties["_UVRect"] = m_spriteUV;
}

static const Named<UIHUDLabel> s_label;
static const Named<UIHUDNumber> s_number;
static const Named<UIHUDSprite> s_sprite;

}  // namespace game
