/*
 * Fills the card of a technology and works out what its next level needs. Levels, looks, rows and
 * skills all come from the TechOwner, so the code here isn't tied to one kind of technology.
 * NeedsOf lists unmet requirements first, then met ones, then costs.
 */
#include "ui/controls/TechCard.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/rows/IQDT.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/player/ResourceBoxes.h"

namespace game {

// Level 3 of 5 gives 4, and 5 of 5 stays 5, so a finished technology is looked up at its highest
// level.
static std::int64_t NextLevel(const TechOwner& owner, std::int64_t kind) {
    return std::min(owner.LevelOf(kind).value_or(0) + 1, owner.HighestOf(kind));
}

void TechCard::Show(const TechOwner& owner, std::int64_t kind) const {
    const TechOwner::Look look = owner.LookOf(kind);
    _Label_TechName->text = look.name;
    _Label_TechLevel->text =
        std::to_string(owner.LevelOf(kind).value_or(0)) + "/" + std::to_string(owner.HighestOf(kind));
    _Label_TechExplain->text = Util::Text(look.descKey);
    Util::SpriteTo(_Sprite_TechIcon, look.icon);
}

std::string TechEffect(const TechOwner& owner, std::int64_t kind, std::int64_t level) {
    const List<ObjID> skills = owner.SkillsOf(kind, level);
    // Only the first skill is described.
    const IQDTBuff* const buff = skills.empty() ? nullptr : COMMON_BUFF_INFO::Instance().GetQDTBuffData(skills[0]);
    return buff ? Util::BuffValueToString(buff) : Util::Text("COMMON_UI_EMPTY");
}

static Need NeedOfTech(const TechOwner& owner, const ObjID& requirement) {
    Need need = NeedOf(requirement);
    // Only requirements of the owner's own category get their name and levels from the owner.
    if (requirement.Category() != owner.NeededAs()) return need;
    const auto kind = static_cast<std::int64_t>(requirement.KIND());
    need.name = owner.LookOf(kind).name;
    need.held = owner.LevelOf(kind).value_or(0);
    need.needed = ObjIDAnalyzer::GetRequirementValue(requirement);
    need.level = need.needed;
    need.met = need.passes = need.held >= need.needed;
    return need;
}
// A lack of a resource is made up from the player's resource boxes, if they hold enough.
static Need NeedOfSupply(const ObjID& resource, const BuffQuery& discount) {
    Need need = NeedOfCost(resource, discount);
    if (need.met) return need;
    const auto supply = Util::GetResourceSupply(static_cast<EnumResourcePoint>(resource.KIND()), need.needed);
    if (!supply.IsEnough(need.needed)) return need;
    // `met` stays false: the need passes thanks to the boxes alone. With 300 held, 500 in boxes
    // and 700 needed, the name shows 800 against 700.
    need.passes = true;
    need.leads = false;
    need.held += supply.inBoxes;
    need.name = Util::MakeAmountString(need.held) + "/ " + Util::MakeAmountString(need.needed);
    return need;
}
std::vector<Need> NeedsOf(const TechOwner& owner, std::int64_t kind, const BuffQuery& onResources,
                          const BuffQuery& onItems) {
    const IQDTTechTreeObject* const row = owner.RowOf(kind, NextLevel(owner, kind));
    std::vector<Need> needs, alternatives;
    if (!row) return needs;
    for (const ObjID& id : row->GetRequirements()) needs.push_back(NeedOfTech(owner, id));
    for (const ObjID& id : row->GetRequirementsOR()) alternatives.push_back(NeedOfTech(owner, id));
    // One met alternative is enough, and then none of them is listed; otherwise all are.
    if (std::ranges::none_of(alternatives, &Need::met)) std::ranges::move(alternatives, std::back_inserter(needs));
    // Runs before the costs are added, so these stay at the end, and keeps the order within both
    // groups.
    std::ranges::stable_partition(needs, [](const Need& need) { return !need.met; });
    for (const ObjID& id : row->GetConsumptions()) {
        Need need = id.Category() == EnumCategory::Resource ? NeedOfSupply(id, onResources) : NeedOfCost(id, onItems);
        // A cost that comes to 0 isn't listed.
        if (need.needed > 0) needs.push_back(std::move(need));
    }
    return needs;
}

}  // namespace game
