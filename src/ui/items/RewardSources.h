// Where something is to be had, as the guide to it lists it: a row for each monster and recipe, one for each building,
// and one for each product of the shop.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {

struct PackageShopData;

struct RewardSource {
    EnumRewardGetKind kind{};
    std::string_view icon = {};  // a sprite key
    std::string name = {};
    ObjID target = {};                       // a monster with its level, a building, what a recipe takes
    std::string_view refusal = {};           // why a touch leads nowhere; a text key
    std::optional<int> grade = {};           // how well the monster was beaten
    std::optional<std::int64_t> level = {};  // of the monster
    std::int64_t order[3] = {};              // among the others
};
struct ShopSource {
    EnumRewardGetKind kind{};
    std::int64_t itemKind = 0;
    std::string_view portrait = {};  // a sprite key
    std::string_view heroName = {};  // a text key
    std::string info = {};
    bool isOnSale = false;
    EnumRecruitGuideHero recruitGuide{};  // of a hero
};
struct RewardSources {
    std::vector<ShopSource> shop;
    std::vector<RewardSource> others;
};
RewardSources FindRewardSources(std::uint64_t contentID);
Ptr<PackageShopData> FindOnSale(const ShopSource& source);  // what the shop sells of it now; null: nothing

// How a hero comes to the player, by the item of which he is put together.
EnumRecruitGuideHero GetHeroHowToGetType(std::int64_t itemKind);
std::string GetHeroHowToGetContentsString(EnumRecruitGuideHero type);

// Leads the player there. `leave` closes the guide and the windows before it, once it is clear that he goes.
using LeaveGuide = std::function<void()>;
void GotoRewardSource(const RewardSource& source, const LeaveGuide& leave);
void GotoRewardSource(const ShopSource& source, const LeaveGuide& leave);

}  // namespace game
