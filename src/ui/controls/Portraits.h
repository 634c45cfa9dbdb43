// Portraits of units, of who defends a place against the player, and of who a mail is about.
#pragma once
#include "core/ObjID.h"
#include "ui/controls/CustomPortrait.h"

namespace game::Util {

void SetPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind);     // a hero or a unit
void SetBigPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind);  // a unit
void SetPortraitSprite(Sprite* target, eBuildingKind maker, std::int64_t kind);       // by where it is made

void SpriteToHeroPortraitRound(Sprite* target, std::int64_t heroKind);  // an unknown one has a face, too

// One of the two is shown: people look different from buildings.
void SetDefenderPortraitBIGSpriteTo(Sprite* person, Sprite* building, const ObjID& defender, std::int64_t level);
void SetMailPortraitRound(Sprite* portrait, CustomPortrait* custom, const ObjID& about, std::uint64_t imageID);

}  // namespace game::Util
