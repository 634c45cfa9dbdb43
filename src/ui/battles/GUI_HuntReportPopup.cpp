/*
 * Sums up the player's fights against monsters, once as a total and once for each kind of monster.
 * AllHunts gathers the stored records into Hunt values, splitting rewards into resources and
 * listed contents; ShowTotal adds these up and ShowHunts lays them out as rows. Both are
 * registered for the same message and collect the data anew on each drawing, so the two tabs draw
 * on the same records. The blocks at the end only format the rows they are given.
 */
#include "ui/battles/GUI_HuntReportPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "requests/Missions.h"
#include "ui/guides/GUI_GrowthGuidePopup.h"
#include "ui/items/ListedContent.h"
#include "ui/items/RewardTile.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum EnumResourcePoint;

void GUI_HuntReportPopup::OnBuilt() {
    using Me = GUI_HuntReportPopup;
    Draws(&Me::ShowTotal, {ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    Draws(&Me::ShowHunts, {ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    tabs.Bind(this, &Me::OnTab);
    tabs.Select(Total);
}
void GUI_HuntReportPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
}
void GUI_HuntReportPopup::OnRefreshed(const Param&, bool opening) {
    // Only an opening takes the lists back to the top; a later refresh leaves the player's
    // position alone.
    if (opening) OnTab(tabs.Selected());
    auto& notices = User::FirstContentsContainer().NoticeReports;
    if (notices.empty()) return;
    if (!GuiScene()->IsDisplayOpened("GUI_GrowthGuidePopup")) Open<GUI_GrowthGuidePopup>();
    // The reference is to the container's own list, so clearing it keeps the guide from being
    // opened again for the same notices at the next refresh.
    notices.clear();
}
// The tab's number is ignored: both lists return to the top. The tooltip goes first, as the item
// it belongs to may scroll away.
void GUI_HuntReportPopup::OnTab(int) {
    Util::CloseToolTip();
    sheetList_reward->SetViewPositionToItemAt(0);
    sheetList_huntDetail->SetViewPositionToItemAt(0);
}
// Only sends the request. The rows here stay until the stored records change and the popup is
// drawn again.
void GUI_HuntReportPopup::Forget() const {
    SendHandle::SendGS_FIRST_CONTENTS_CLEAR_REQ();
}

// Collecting the fights

struct Hunt {
    std::int64_t monster = 0;
    // Not owned: it points into the record held by FirstContentsContainer. A Hunt is therefore for
    // use within one drawing and mustn't be kept while the records may change.
    const FirstContentInfo* info = nullptr;
    GUI_HuntReportPopup::Resources resources = {};
    std::vector<ObjID> others = {};  // each content once, in the order in which it first came
};
// Merges by ContentID: adding 5 of a content that is already there 3 times leaves one entry with
// 8. New contents go to the end, which keeps the order of arrival.
static void Add(std::vector<ObjID>& rewards, const ObjID& reward) {
    const auto known = std::ranges::find(rewards, reward.ContentID(), &ObjID::ContentID);
    if (known == rewards.end()) return rewards.push_back(reward);
    known->SetValue1(known->Value1() + reward.Value1());
}
// Decides what gets a tile or a reward row. Resources are counted separately, and rewards of other
// categories appear nowhere in the report.
static bool IsListed(EnumCategory category) {
    return category == EnumCategory::Item || category == EnumCategory::Element || category == EnumCategory::Package;
}
static std::vector<Hunt> AllHunts() {  // the latest first
    std::vector<Hunt> hunts;
    for (const auto& [id, content] : User::FirstContentsContainer().Repository()) {
        if (content->GetContentCategory() != EnumCategory::Monster) continue;
        const auto& info = content->Get<FirstContentInfo>();
        // A record can exist without a fight; it would add nothing to the total and give no rows.
        if (info.WinCount + info.LoseCount < 1) continue;
        // The reference holds only until the next emplace_back, which may move the vector's
        // elements, so it isn't used beyond this pass of the loop.
        Hunt& hunt = hunts.emplace_back(Hunt{static_cast<std::int64_t>(ObjID::GetKIND(id)), &info});
        for (const ObjID& reward : info.AccRewards) {
            if (reward.Category() == EnumCategory::Resource) {
                hunt.resources[static_cast<EnumResourcePoint>(reward.KIND())] += reward.Value1();
            } else if (IsListed(reward.Category())) {
                Add(hunt.others, reward);
            }
        }
    }
    std::ranges::sort(hunts, std::greater(),
                      [](const Hunt& hunt) { return hunt.info->WinEndTime + hunt.info->LoseEndTime; });
    return hunts;
}
// Null for rewards that aren't items and for items missing from the table; callers have to test
// for it.
static const COMMON_ITEM_INFO::tagTABLE* ItemRow(const ObjID& reward) {
    return reward.Category() == EnumCategory::Item
               ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()))
               : nullptr;
}
static std::string_view EffectOf(const ObjID& reward) {
    const auto* const item = ItemRow(reward);
    // Tier 3 and above get the effect. Tier 2 and below, and rewards without an item row, don't.
    return item && item->Tier > 2 ? "FX_UI_ITEM_RARE_01" : "";
}

// A missing kind counts as 0. Looking it up with find leaves the map unchanged, which matters
// because ShowResources gives a slot to each kind present.
static std::int64_t AmountOf(const GUI_HuntReportPopup::Resources& resources, EnumResourcePoint kind) {
    const auto found = resources.find(kind);
    return found == resources.end() ? 0 : found->second;
}
// Packs the kinds that are present into the first slots, in a fixed order: with only Food and
// Iron, Food takes slot 0, Iron slot 1, and the rest are hidden. There must be a slot for each
// kind present, up to four. Experience isn't among these kinds, as it has labels of its own.
static void ShowResources(const BoundGroups<GUI_HuntReportPopup::ResourceSlot>& slots,
                          const GUI_HuntReportPopup::Resources& resources) {
    std::size_t shown = 0;
    for (const EnumResourcePoint kind : {Food, Oil, Iron, Dollar}) {
        if (!resources.contains(kind)) continue;
        const auto& slot = slots[shown];
        slots.objectAt(shown++).setActive(true);
        Util::SpriteTo(slot.spr_resource, Util::GetIconSpriteKey(EnumCategory::Resource, kind));
        slot.lbl_resource->text = Util::MakeAmountString(resources.at(kind));
    }
    // Slots keep their state between drawings, so those left over from a longer list have to be
    // switched off.
    for (; shown < slots.size(); ++shown) slots.objectAt(shown).setActive(false);
}

// The total

static std::uint64_t RankOf(const RewardTile& tile) {
    const auto* const item = ItemRow(tile.reward);
    // Sorts by group first and by ContentID within it: group 2 with ID 345 gives 2,000,345, after
    // group 1 with ID 999 at 1,000,999. This holds while IDs differ by less than a million.
    // Rewards that aren't items count as group 0.
    return tile.reward.ContentID() + (item ? item->ITEM_SORTING_GROUP : 0) * std::uint64_t{1'000'000};
}
void GUI_HuntReportPopup::ShowTotal() {
    std::int64_t fights = 0;
    Resources resources;
    std::vector<ObjID> others;
    std::map<EnumCategory, std::int64_t> dead;
    for (const Hunt& hunt : AllHunts()) {
        fights += std::int64_t{hunt.info->WinCount} + hunt.info->LoseCount;
        for (const auto& [kind, amount] : hunt.resources) resources[kind] += amount;
        // The same content won from different monsters becomes one tile: 2 from one and 5 from
        // another show as 7.
        for (const ObjID& reward : hunt.others) Add(others, reward);
        for (const ObjID& unit : hunt.info->UnitDead) dead[unit.Category()] += unit.Value1();
    }
    lbl_huntingCount->text = std::to_string(fights);
    lbl_expCount->text = Util::MakeAmountString(AmountOf(resources, CommanderExperiencePoint));
    lbl_officerExpCount->text = Util::MakeAmountString(AmountOf(resources, CommanderOfficerExpPoint));
    ShowResources(resourceSlots, resources);
    // The pairs hold references to the labels, so the loop below writes to the labels themselves
    // even though the pairs are const.
    const std::pair<Label&, EnumCategory> losses[] = {{*lbl_DeadSoldierUnit, EnumCategory::Soldier},
                                                      {*lbl_DeadVehicleUnit, EnumCategory::Vehicle},
                                                      {*lbl_DeadAircraftUnit, EnumCategory::Aircraft}};
    // The sign appears only with real losses: 12 gives "- 12", none gives "0". Indexing the map
    // creates a zero for a category without losses.
    for (const auto& [label, units] : losses) label.text = (dead[units] > 0 ? "- " : "") + std::to_string(dead[units]);

    std::vector<RewardTile> tiles;
    for (const ObjID& reward : others) tiles.push_back({.reward = reward, .effect = EffectOf(reward)});
    std::ranges::sort(tiles, {}, RankOf);
    // ContentID can serve as the key because Add has left one entry for each content.
    sheetList_reward->ShowItems<RewardTileBlock>(std::move(tiles),
                                                 [](const RewardTile& tile) { return tile.reward.ContentID(); });
}

// Each kind of monster

void GUI_HuntReportPopup::ShowHunts() {
    // Wins come before losses for each monster, and rewards directly after the wins they belong
    // to. A monster with 3 wins, 1 loss and two listed rewards takes six rows: outcome, monster,
    // two rewards, outcome, monster.
    std::vector<std::variant<Outcome, Monster, Reward>> rows;
    for (const Hunt& hunt : AllHunts()) {
        const FirstContentInfo& info = *hunt.info;
        if (info.WinCount > 0) {
            rows.emplace_back(Outcome{hunt.monster, true, info.WinCount, info.WinEndTime});
            rows.emplace_back(Monster{hunt.monster, true, info.PenaltyCount > 0, hunt.resources});
            for (const ObjID& reward : hunt.others) rows.emplace_back(Reward{hunt.monster, reward});
        }
        if (info.LoseCount > 0) {
            rows.emplace_back(Outcome{hunt.monster, false, info.LoseCount, info.LoseEndTime});
            // Rewards and penalty are shown with the wins only; this row leaves both at their
            // defaults.
            rows.emplace_back(Monster{hunt.monster, false});
        }
    }
    // The flag separates the rows for wins from those for losses of the same monster. An Outcome
    // and its Monster still give equal keys, so a key identifies a row only together with the
    // row's type.
    const Overloaded key{[](const Outcome& row) { return std::pair(row.monster, row.won); },
                         [](const Monster& row) { return std::pair(row.kind, row.won); },
                         [](const Reward& row) { return std::pair(row.monster, row.reward.ContentID()); }};
    sheetList_huntDetail->ShowItems<OutcomeBlock, MonsterBlock, RewardBlock>(std::move(rows), key);
}
void GUI_HuntReportPopup::OutcomeBlock::OnUpdatedBlock(const Outcome& outcome) {
    spr_titleBG->spriteName = outcome.won ? "Win32_window_15_1_N" : "Win32_window_15_3_N";
    lbl_title->text = Util::TextFormat(outcome.won ? "MONSTER_HUNTING_REPORT_WIN_NO" : "MONSTER_HUNTING_REPORT_LOSE_NO",
                                       outcome.count);
    lbl_receiveTime->text = Util::GameTimeSpanToStringRoughly(outcome.lastTime);
}
void GUI_HuntReportPopup::MonsterBlock::OnUpdatedBlock(const Monster& monster) {
    const auto full = [&](EnumResourcePoint kind) { return Util::WholeAmount(AmountOf(monster.resources, kind)); };
    // A monster missing from the table still gets its row, with level 0 and no name, so its
    // amounts remain visible.
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(monster.kind);
    obj_Penalty->setActive(monster.hasPenalty);
    Util::SpriteTo(spr_target, row ? row->PortraitSpriteKey : "");
    lbl_name->text = row ? Util::Text(row->Name) : "";
    Util::SetLevelUI(lbl_level, spr_levelBG, row ? row->Level : 0);
    lbl_exp->text = full(CommanderExperiencePoint);
    lbl_officerExp->text = full(CommanderOfficerExpPoint);
    ShowResources(resourceSlots, monster.resources);
}
void GUI_HuntReportPopup::RewardBlock::OnUpdatedBlock(const Reward& row) {
    const std::string_view effect = EffectOf(row.reward);
    itemSlot->Show(row.reward);
    (*itemSlot)->SetEffect(!effect.empty());
    // SetEffect above runs for plain rewards as well, because a block may be reused for another
    // row and would otherwise keep the effect of the last one.
    if (!effect.empty()) (*itemSlot)->BindEffect(effect);
    lbl_itemName->text = NameOfContent(row.reward);
    lbl_itemCount->text = std::to_string(row.reward.Value1());
}

static const Named<GUI_HuntReportPopup> s_named;

}  // namespace game
