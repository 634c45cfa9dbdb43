// Shows portraits: of units, of the defender of a place, and of whoever a mail is about.
#pragma once
#include "core/ObjID.h"
#include "ui/controls/CustomPortrait.h"

namespace game::Util {

void SetPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind);     // a hero or a unit
void SetBigPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind);  // a unit
void SetPortraitSprite(Sprite* target, eBuildingKind maker, std::int64_t kind);       // by the building that makes it

void SpriteToHeroPortraitRound(Sprite* target, std::int64_t heroKind);  // an unknown hero gets a default face

// Shows one of the two sprites and hides the other: people look different from buildings.
void SetDefenderPortraitBIGSpriteTo(Sprite* person, Sprite* building, const ObjID& defender, std::int64_t level);
void SetMailPortraitRound(Sprite* portrait, CustomPortrait* custom, const ObjID& about, std::uint64_t imageID);

}  // namespace game::Util
