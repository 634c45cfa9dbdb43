/*
 * Chooses for each portrait between two kinds of widget and fills the one that fits the user's
 * data.
 */
#include "ui/battles/BattlePortraits.h"

#include "data/shown/LocalizedSprite.h"
#include "ui/controls/CustomPortrait.h"
#include "world/battle/BattleUserInfo.h"

namespace game {

bool Util::SetPortraitRound(Sprite* face, CustomPortrait* custom, const BattleUserInfo& user) {
    // An image ID takes precedence over the named sprite. If the user has neither, false is
    // returned and the widgets keep what they showed before.
    if (user.ImageID != 0) {
        SetPortraitRound(face, custom, user.ImageID);
        return true;
    }
    if (user.PortraitRound.empty()) return false;
    if (custom) custom->Deactivate();
    if (face) face->setEnabled(true);
    SpriteTo(face, user.PortraitRound);
    return true;
}
void Util::SetPortraitBig(Sprite* sprite, TextureWidget* texture, const BattleUserInfo& user) {
    // The two widgets are switched in opposition, so a portrait from an earlier user can't remain
    // visible behind the new one.
    if (texture) texture->object().setActive(user.PortraitBigIsTexture);
    if (sprite) sprite->object().setActive(!user.PortraitBigIsTexture);
    if (user.PortraitBigIsTexture) {
        TextureTo(texture, user.PortraitBig);
    } else {
        SpriteTo(sprite, user.PortraitBig);
    }
}

}  // namespace game
