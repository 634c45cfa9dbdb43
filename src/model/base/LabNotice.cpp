/*
 * Chooses the lines that advisors speak and supplies the tech tree for a laboratory category. For
 * the laboratory, a running research comes first and its elapsed share selects the text; otherwise
 * the categories are compared by the share of levels learned. Callers pass in the previous text so
 * that a repeated line can be swapped for its variant, since nothing is remembered here.
 */
#include "model/base/LabNotice.h"

#include <algorithm>

#include "core/time/GameTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_BATTLEADVANCED_INFO.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_HERO_INFO.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_OPERATION_INFO.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_RESOURCE_INFO.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_UNITADVANTAGE_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

static std::string ProgressText(const UserTimedTaskObj& research) {
    const std::int64_t left = research.EndTime - GameTimer::Now().count();
    // The elapsed share of the research. A duration below 1 counts as finished, which also avoids
    // a division by zero.
    const float progress =
        research.Duration() < 1 ? 1 : 1 - static_cast<float>(left) / static_cast<float>(research.Duration());
    constexpr std::string_view kSteps[] = {"BASE_UI_LABORATORY_DETAIL_DESC_25", "BASE_UI_LABORATORY_DETAIL_DESC_26",
                                           "BASE_UI_LABORATORY_DETAIL_DESC_27", "BASE_UI_LABORATORY_DETAIL_DESC_28",
                                           "BASE_UI_LABORATORY_DETAIL_DESC_29"};
    const bool runs = 0 <= progress && progress < 1;
    // The first four texts cover a quarter each: with 250 of 1000 left, progress is 0.75 and the
    // index is 3. The fifth serves for any value outside the range from 0 up to 1, which keeps the
    // index within the array.
    return Util::TextFormat(kSteps[runs ? static_cast<int>(progress * 4) : 4], "");
}

std::string Util::GetLabNotice(std::string_view prev) {
    const ObjID lab = BuildingContainer::IDOf(eBuildingKind::LAB);
    if (const auto research = User::UserTimedTaskManager().First(lab, &UserTimedTaskObj::AccelerationOfLearn)) {
        return ProgressText(*research);
    }
    // This text remains if no category is below its full share, since `lowest` starts at 1 and has
    // to be undercut.
    std::string notice = Text("BASE_UI_LABORATORY_DETAIL_DESC_19");
    float lowest = 1;
    // Stepping through the enum by adding 1 needs the categories from Hero to _Max to have
    // consecutive values.
    for (auto category = eLabCategory::Hero; category < eLabCategory::_Max;
         category = static_cast<eLabCategory>(static_cast<int>(category) + 1)) {
        const auto& table = COMMON_LAB_INFO::Instance();
        const int levels = table.GetMaxTraningCountInLabCategory(category);
        const auto* const page = table.GetActiveTableByLabCategory(category);
        // A category without levels would divide by zero, and one without a page has no title to
        // show.
        if (levels == 0 || !page) continue;
        const float share =
            static_cast<float>(User::LabContainer().GetLearnedKindLevelCount(category)) / static_cast<float>(levels);
        // On a tie the earlier category stays. With 30 of 60 levels in one and 10 of 40 in the
        // next, the shares are 0.5 and 0.25, so the second replaces the first.
        if (share >= lowest) continue;
        lowest = share;
        const std::string title = Text(page->TitleTextKey);
        notice = TextFormat("BASE_UI_LABORATORY_DETAIL_DESC_23", title, title);
        // The same category can be lowest again, so its second wording is used when the first was
        // shown last.
        if (notice == prev) notice = TextFormat("BASE_UI_LABORATORY_DETAIL_DESC_24", title, title);
    }
    return notice;
}

std::string Util::GetStorageNotice(std::string_view prev) {
    std::string first = Text("BASE_UI_DEPOT_DETAIL_DESC_13");
    // Passing each result back in as `prev` makes the two texts alternate.
    return prev == first ? Text("BASE_UI_DEPOT_DETAIL_DESC_17") : first;
}
std::string Util::GetMarketNotice() {
    return Text("BASE_UI_MARKET_DETAIL_DESC_09");
}

const IClientQDTTechTree* Util::GetClientQDTTechTree(eLabCategory category) {
    switch (category) {
        case eLabCategory::Hero:
            return &CLIENT_LAB_UI_TECHTREE_HERO_INFO::Instance();
        case eLabCategory::Battle:
            return &CLIENT_LAB_UI_TECHTREE_BATTLE_INFO::Instance();
        case eLabCategory::Resource:
            return &CLIENT_LAB_UI_TECHTREE_RESOURCE_INFO::Instance();
        case eLabCategory::Operation:
            return &CLIENT_LAB_UI_TECHTREE_OPERATION_INFO::Instance();
        case eLabCategory::Battleadvanced:
            return &CLIENT_LAB_UI_TECHTREE_BATTLEADVANCED_INFO::Instance();
        case eLabCategory::UnitAdvantage:
            return &CLIENT_LAB_UI_TECHTREE_UNITADVANTAGE_INFO::Instance();
        default:
            return nullptr;
    }
}
// Adds up the highest levels of the tree's nodes, not the nodes: two researches with 10 and 5
// levels give 15. A category without a tree gives 0.
std::int64_t Util::GetLabCategoryMaxCount(eLabCategory category) {
    const IClientQDTTechTree* const tree = GetClientQDTTechTree(category);
    std::int64_t levels = 0;
    if (!tree) return levels;
    for (const auto& [index, node] : tree->GetTREENODE()) {
        levels += COMMON_LAB_INFO::Instance().GetMaxLevel(static_cast<std::int64_t>(node.Kind()));
    }
    return levels;
}

}  // namespace game
