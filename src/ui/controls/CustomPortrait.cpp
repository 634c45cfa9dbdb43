/*
 * Picks one of two widgets for an image ID: the sprite for built-in portraits, or the
 * CustomPortrait, which asks CustomPortraitManager for the picture and gets it later in OnImage. A
 * non-zero m_imageID stands for one Download that still needs its Release. That follows when the
 * ID is replaced, the portrait is deactivated or the component is destroyed.
 */
#include "ui/controls/CustomPortrait.h"

#include <utility>

#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "platform/web/CustomPortraitManager.h"

namespace game {

bool Util::IsCustomPortrait(std::uint64_t imageID) {
    const std::int64_t first = COMMON_CONST_INFO::COMMANDER_CUSTOM_IMAGE_BASE_FIRST;
    return imageID > static_cast<std::uint64_t>(first * COMMON_CONST_INFO::COMMANDER_CUSTOM_IMAGE_BASE_SECOND);
}

static std::string_view PortraitKey(std::uint64_t imageID) {
    if (imageID == 0) return "SPR_PORT_EMPTY_ROUND";
    const auto kind = static_cast<std::int64_t>(imageID);
    if (kind == COMMON_CONST_INFO::COMMANDER_DEFAULT_IMAGEID) return "SPR_PORT_DFAULT_ROUND";
    const auto* const row = CLIENT_COMMANDER_PORTRAIT_INFO::Instance().GetTABLE(kind);
    return row ? row->PortraitIconKey : std::string_view();
}
void Util::SetPortraitRound(Sprite* portrait, CustomPortrait* custom, std::uint64_t imageID) {
    const bool isCustom = custom && imageID != 0 && IsCustomPortrait(imageID);
    if (portrait) portrait->setEnabled(!isCustom);
    if (isCustom) return custom->SetInfo(imageID);
    if (custom) custom->Deactivate();
    Util::SpriteTo(portrait, PortraitKey(imageID));
}

void CustomPortrait::SetInfo(std::uint64_t imageID) {
    if (!m_PortraitTexture) return;
    object().setActive(true);
    const std::uint64_t before = std::exchange(m_imageID, imageID);
    if (before != imageID) {
        m_PortraitTexture->texture = nullptr;
        m_PortraitTexture->textureName = "ui/portrait/Custom_256";  // until the picture has been downloaded
    }
    // m_imageID already holds the new ID here, so OnImage can accept the picture even if it
    // arrives during this call.
    CustomPortraitManager::Download(imageID, {this, &CustomPortrait::OnImage});
    if (before != 0) CustomPortraitManager::Release(before);
}
void CustomPortrait::OnImage(engine::Texture* texture, const std::string& name) {
    // A late answer for an earlier ID is dropped: while m_imageID is 7, only "7.jpg" is taken.
    if (texture && name == std::to_string(m_imageID) + ".jpg") m_PortraitTexture->texture = texture;
}
void CustomPortrait::Deactivate() {
    object().setActive(false);
    LetGo();
}
void CustomPortrait::LetGo() {
    // The ID is cleared in the same step, so onDestroy after Deactivate doesn't release it twice.
    if (const std::uint64_t before = std::exchange(m_imageID, 0); before != 0) CustomPortraitManager::Release(before);
}

static const Named<CustomPortrait> s_named;

}  // namespace game
