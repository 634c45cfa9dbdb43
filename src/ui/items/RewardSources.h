// The sources of a reward, as its guide lists them: a row for each monster, recipe, building and product of the shop.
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
    std::string_view refusal = {};           // text key: why the player can't go there
    std::optional<int> grade = {};           // how well the player has beaten the monster
    std::optional<std::int64_t> level = {};  // of the monster
    std::int64_t order[3] = {};              // sort key
};
struct ShopSource {
    EnumRewardGetKind kind{};
    std::int64_t itemKind = 0;
    std::string_view portrait = {};  // a sprite key
    std::string_view heroName = {};  // a text key
    std::string info = {};
    bool isOnSale = false;
    EnumRecruitGuideHero recruitGuide{};  // for heroes only
};
struct RewardSources {
    std::vector<ShopSource> shop;
    std::vector<RewardSource> others;
};
RewardSources FindRewardSources(std::uint64_t contentID);
Ptr<PackageShopData> FindOnSale(const ShopSource& source);  // the package that sells it now; null: none

// How the player gets a hero, by the kind of the item that becomes the hero.
EnumRecruitGuideHero GetHeroHowToGetType(std::int64_t itemKind);
std::string GetHeroHowToGetContentsString(EnumRecruitGuideHero type);

// Leads the player to a source. `leave` closes the guide and the windows before it, once it is certain that he goes.
using LeaveGuide = std::function<void()>;
void GotoRewardSource(const RewardSource& source, const LeaveGuide& leave);
void GotoRewardSource(const ShopSource& source, const LeaveGuide& leave);

}  // namespace game
