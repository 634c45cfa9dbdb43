// Pictures for kinds of things, by their enum or number: research, units, heroes, mails, missions, ranks. Functions
// that return a text return a sprite key, which is empty if there is no picture.
//     Util::SetMailIconSprite(sprMailIcon, EnumMail::ScoutUser);
//     Util::SpriteTo(sprHeroType, Util::GetBattleUnitBranchSpriteKey(row->UnitType));
// A single content's picture is in ContentLook.h.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"
#include "data/shown/LocalizedSprite.h"
#include "engine/Math.h"

namespace game::Util {

void SetIcon(engine::Sprite* target, eLabCategory labCategory);
void SetIcon(engine::Sprite* target, EnumBuffCategory buffCategory);  // only for values of heroes
void SetMailIconSprite(engine::Sprite* target, EnumMail mailType);
// completeConditions: an EnumMissionCategory and a kind
std::string_view GetGuildFestivalMissionIconSpriteKey(std::uint64_t completeConditions);

void SetTierSprite(engine::Sprite* target, std::int64_t tier);
std::string_view GetBattleUnitBranchSpriteKey(EnumCategory unitType, SpriteSize size = SpriteSize::Icon);

enum class HeroCard { Small = 1, Big, Upper, Battle };  // where a hero is shown
std::string_view GetHeroBGSpriteKey(std::int64_t rare, HeroCard card);
std::string_view GetHeroRareEffectKey(std::int64_t rare, HeroCard card);
engine::Color GetHeroRareColor(std::int64_t rare);

void SpriteToGuildRank(engine::Sprite* target, std::int64_t rank);
void SetTopRankingSprite(engine::Sprite* target, std::int64_t rank);  // hidden for lower ranks

}  // namespace game::Util
