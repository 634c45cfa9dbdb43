/*
 * Rewords what the player is told about the windows of his base and their rows. The functions get
 * a const window or row block and a draft of its words and buttons, in which they hide, rename or
 * add things. A lookup in the draft may find nothing, so its result is tested before it is used.
 * Prices go through a chain: PaidBesideGold gathers what is taken besides gold, and TellWholePrice
 * writes it into the name of the button. The two tables at the end tie the functions to the types
 * that they read, and are the way in from outside.
 */
#include <algorithm>
#include <cctype>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Windows.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLORE_ACCEL_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ResourceBoxes.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/base/BuildingLines.h"
#include "ui/base/GUI_AccelPopup2.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_ConstructionSlotNewPopup.h"
#include "ui/base/GUI_DurabilityPopup.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"
#include "ui/base/GUI_MissileCenterWindow.h"
#include "ui/base/GUI_PrisonCampWindow.h"
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/player/CommanderEquipment.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

// Windows

// A mission that is done has a tick, and its button leads nowhere.
static void TellDeeds(const GUI_AccelPopup2& deeds, PartDraft& part) {
    Thing* const hero = part.Of(*deeds.m_btn_Accel);
    if (hero && !deeds.m_spr_Port_Accel->grayscale) {  // all missions are done
        hero->name = Said("Take what it brings");
        // An amount above zero of this point means that the reward has been taken. The button then
        // goes, and a sentence stands in its place.
        if (User::ResourcePointContainer().GetAmount(EnumResourcePoint::ExploreAccelMissionComplete) > 0) {
            part.Hide(*deeds.m_btn_Accel);
            part.Tell(Said("You have taken what it brings."));
        }
    }
    for (std::size_t i = 0; i < GUI_AccelPopup2::kMissions; ++i) {
        std::string* const text = part.Of(*deeds.m_lbl_Mission[i]);
        if (!text) continue;
        // The rows of the table count from 1, so the mission at index 0 is described by row 1.
        // Rows up to kMissions have to exist.
        const std::int64_t kind = COMMON_EXPLORE_ACCEL_INFO::Instance().GetTABLE(static_cast<int>(i) + 1)->MissionKind;
        const auto mission = User::MissionContainer().GetMission(static_cast<std::uint64_t>(kind));
        // The tick goes before the count, so a finished mission shows no numbers. One at 3 of 5
        // gets " (3/5)", and one that has neither a tick nor an entry keeps its text.
        if (deeds.m_obj_Clear[i]->active()) {
            *text += Mark("done");
            part.Hide(*deeds.m_btn_Move[i]);
        } else if (mission) {
            *text += *Format(" ({0}/{1})", mission->CurrProgressCount, mission->MaxProgressCount);
        }
    }
}

// A building may be busy with two things at once, so this tells which one the window is about.
static void TellWork(const GUI_TimedTaskAccelerationPopup& window, PartDraft& part) {
    const auto task = window.Task();
    // The popup also serves work on other things than buildings, which gets no such line.
    if (!task || task->TargetCategory() != EnumCategory::Building) return;
    // The first match wins, and work of another kind gets the bare name of the building. The name
    // is filled in after Said has had the phrase, so Said sees the same few phrases for all
    // buildings.
    const std::string_view work = task->Acceleration == EnumAcceleration::Upgrade  ? "{0}: the next level"
                                  : task->Acceleration == EnumAcceleration::Repair ? "{0}: the repair"
                                  : task->AccelerationOfLearn()                    ? "{0}: the research"
                                  : task->AccelerationOfProduct()                  ? "{0}: the order"
                                                                                   : "{0}";
    part.TellFirst(*Format(Said(work), OneLine(Util::GetNameFrom(task->TargetObjID))));
}

// Adverts can't speed up all kinds of work.
static void TellPlan(const GUI_TimedTaskAccelerationPopup& window, PartDraft& part) {
    // The slider comes before the early return below, so it is there for all kinds of work, even
    // without a task.
    AddSlider(window, GUIScene::Instance()->GetDisplay<GUI_TimedTaskAccelerationPopup>()->count, part);
    const auto task = window.Task();
    // A limit of 0 means no adverts for this kind of work, so the button and its tooltip both go.
    // Without a task they stay as they are.
    if (!task || AdHistoryContainer::GetAccelLimitCount(task->Acceleration) > 0) return;
    part.HideWithin(window.m_btnAdView->object());
    part.Hide(*window.m_lblAdToolTip);
}
static void TellEarnings(const GUI_PrisonCampWindow& camp, PartDraft& part) {
    const auto isPaying = [](const PlunderObj& prisoner) { return prisoner.CanCollect(); };
    // One prisoner who can pay is enough to keep the button as it is.
    if (!User::PlunderContainer().Exists(isPaying)) part.TellAsGrey(*camp.btn_AcquireAll);
}

// While a repair is free, the one for gold doesn't matter.
static void TellFree(const GUI_DurabilityPopup& walls, PartDraft& part) {
    // The free button must be both in view and enabled. This empties the whole list of grey
    // buttons, not just the entry for gold.
    if (walls.btn_FreeRepair->object().active() && walls.btn_FreeRepair->isEnabled()) part.grey.clear();
}

// Many buildings have no details for their level, so its text would stand above an empty list.
static void HideLevel(const GUI_BuildingDetailWindow& building, PartDraft& part) {
    // Either sign is enough: the part for details is switched off, or no rows have been read from
    // it.
    if (!building.obj_bottomDetail->active() || part.rows.empty()) part.Hide(*building.lbl_level);
}

// Each find has a level of its own, which stands beside it.
static void TellFinds(const GUI_SecretsafeItemInfoWindow& weapon, PartDraft& part) {
    for (const auto& find : weapon.m_binderSecretItemUI) {
        // The label goes because its level joins the name of the button below. A find with Value2
        // of 3 ends in " | level 3", and one with 0 in " | not found yet".
        part.Hide(*find.lblLevelUI);
        if (Thing* const thing = part.Of(*find.m_btnElement))
            thing->name += " | " + (find.id.Value2() < 1 ? Said("not found yet")
                                                         : Said("level") + " " + std::to_string(find.id.Value2()));
    }
}
static void TellFind(const GUI_SecretsafeItemInfoPopup& find, PartDraft& part) {
    // This compares the shown text as a whole, so "10" doesn't count as "0". For a find at level
    // 0, one sentence replaces both its level and its points.
    if (find.lblLevelUI->text != "0") return;
    part.Hide(*find.lblLevelUI);
    part.Hide(*find.m_lblItemPoint);
    part.Tell(Said("not found yet"));
}

// The daily reward is paid once, for the points that the player has when he takes it.
static void TellDay(const GUI_ForgottenlaboratoryWindow& window, PartDraft& part) {
    const auto& floors = COMMON_FORGOTTENLABORATORY_INFO::Instance();
    const int score = User::ForgottenLabContainer().DailyRewardScore;
    // The next step is the one whose KIND is higher by 1, so the kinds have to follow the order of
    // the scores. With a score in step 2, MinScore comes from step 3. At the last step, or without
    // any step, next is null and the shorter words are used.
    const auto* const step = floors.GetDailyRewardScoreTable(score);
    const auto* const next = step ? floors.GetDAILYREWARDTABLE(step->KIND + 1) : nullptr;
    if (Thing* const reward = part.Of(*window.m_btn_DailyReward))
        reward->name += " " + (next ? *Format(Said("(once a day, now for {0} points; from {1} on it brings more)"),
                                              score, next->MinScore)
                                    : *Format(Said("(once a day, now for {0} points)"), score));
}

// To finish at once, gold pays only for the time and for missing resources. What the player has of them is taken, too.
static void AddPaid(const ObjID& id, std::int64_t price, std::string& paid) {
    // Only resources can be partly missing, so only they are capped by what the player has. For a
    // price of 500 with 300 in stock this tells 300, as gold covers the other 200. With none in
    // stock nothing is added. Other things are told at their full price.
    const bool isResource = id.Category() == EnumCategory::Resource;
    const auto kind = static_cast<EnumResourcePoint>(id.KIND());
    const std::int64_t taken = isResource ? std::min(price, User::ResourcePointContainer().GetAmount(kind)) : price;
    if (taken > 0) Append(paid, OneLine(Util::GetNameFrom(id)) + " " + Util::WholeAmount(taken), ", ");
}
static std::string PaidBesideGold(const NeedSheet& needs) {
    std::string paid;
    // The sheet also holds conditions, which use up nothing. Only needs marked as a cost are
    // taken.
    for (const Need* const need : needs.sheet->GetAllItemDatas<Need>()) {
        if (need->isCost) AddPaid(need->id, need->needed, paid);
    }
    return paid;
}
static std::string PaidBesideGold(const GUI_BuildingUpgradeWindow& building) {
    std::string paid;
    // These rows have no mark for a cost, but one with a price of 0 drops out in AddPaid, where
    // only amounts above 0 are added.
    for (const auto* const row :
         building.m_sheetRequirements->GetAllItemDatas<GUI_BuildingUpgradeWindow::Requirement>())
        AddPaid(row->id, row->price, paid);
    return paid;
}
static std::string PaidBesideGold(const GUI_UnitProductWindow& factory) {
    // The time label is in view only before the order is placed. Afterwards the empty result makes
    // TellWholePrice leave the button alone.
    const bool isOrdered = !factory.lblProductRecuitTime->object().active();  // the resources are paid already
    return isOrdered ? "" : PaidBesideGold(factory.needs);
}
// Puts the resources in front of the gold in the name of a button. This takes the last number in
// the name for the price in gold, so no other number may follow it.
static void TellWholePrice(const std::string& paid, const Button& atOnce, PartDraft& part) {
    constexpr std::string_view kDigits = "0123456789";
    // A button that can't be used now stands among the grey ones, and its price matters there,
    // too.
    Thing* const button = part.Of(atOnce) ? part.Of(atOnce) : part.GreyOf(atOnce);
    const std::size_t end = button ? button->name.find_last_of(kDigits) : std::string::npos;  // of the price in gold
    // With nothing to add, no such button or no number in its name, the name stays as it is.
    if (paid.empty() || end == std::string::npos) return;
    // Walks back from the last digit over digits, commas and points to the start of the price. In
    // "Now: 1,250" the last digit is at 9 and the space at 4, so the words go in at 5: "Now: Steel
    // 300 and 1,250". If the name is nothing but the price, npos + 1 wraps to 0 and the words go
    // to the front.
    const std::size_t before = button->name.find_last_not_of("0123456789,.", end);
    button->name.insert(before + 1, *Format(Said("{0} and"), paid) + " ");
}
// At the highest level, the upgrade buttons will never have a price again, so this leaves them out.
static void TellPrice(const GUI_BuildingUpgradeWindow& building, PartDraft& part) {
    // This has to come before the price, because TellWholePrice looks among the grey buttons as
    // well.
    if (building.m_lblMaxLevelText->object().active()) part.grey.clear();
    TellWholePrice(PaidBesideGold(building), *building.m_btnCompleteNow, part);
}
// The left button of this popup is the one that finishes the research at once.
static void TellPrice(const GUI_TacticsLaboratoryInfoPopup& research, PartDraft& part) {
    TellWholePrice(PaidBesideGold(research.needs), *research._Button_Left, part);
}
static void TellPrice(const GUI_UnitProductWindow& factory, PartDraft& part) {
    TellWholePrice(PaidBesideGold(factory), *factory.btnImmediateProduct, part);
}
static void TellPrice(const GUI_CheckMsgbox&, PartDraft& question) {
    // The box is known only by its title, so other questions that use it stay as they are.
    if (question.title != OneLine(Util::Text("COMMON_UI_BUTTON_GOLD_BUNDLE_SPEED_UP_TITLE"))) return;
    // The box itself doesn't hold what is being bought, so this looks for the window behind it. A
    // window may be known to the scene and still be closed, hence both tests. If both are open,
    // the building wins.
    const GUIScene& scene = *GUIScene::Instance();
    const auto* const building = scene.GetDisplay<GUI_BuildingUpgradeWindow>();
    const auto* const factory = scene.GetDisplay<GUI_UnitProductWindow>();
    const std::string paid = building && building->IsOpened() ? PaidBesideGold(*building)
                             : factory && factory->IsOpened() ? PaidBesideGold(*factory)
                                                              : "";
    if (!paid.empty()) question.Tell(*Format(Said("It takes {0}, too."), paid));
}

// Rows

static void NameGift(const GUI_ConstructionSlotNewPopup::Block& gift, RowDraft& row) {
    // Value1 is the count here. It is told from 2 on, so a single gift has just its name.
    const ObjID& content = *gift.GetItemData();
    row.TellOnly(NameOfContent(content) + (content.Value1() > 1 ? " " + std::to_string(content.Value1()) : ""));
}
static void NameHelper(const GUI_TimedTaskAccelerationPopup::Block& helper, RowDraft& row) {
    const auto& item = *helper.GetItemData();  // once the row is chosen, its name hides the count
    // The row for all helpers at once has no single name and count, so it keeps the texts that
    // were read.
    if (item.type != GUI_TimedTaskAccelerationPopup::ItemData::Type::All)
        row.TellOnly(OneLine(helper.m_lblName->text) + " " + Util::MakeAmountString(item.count));
}

// Short amounts hide what is missing: "3.8K / 3.8K", or "3.8K/3.8K".
static void TellWhole(std::int64_t held, std::int64_t needed, RowDraft& row) {
    // The texts in the draft have gone through InOwnWriting, so the amounts must go through it as
    // well, or the search below would find nothing.
    const auto join = [&](std::string_view separator) {
        return InOwnWriting(Util::MakeAmountString(held).append(separator) + Util::MakeAmountString(needed));
    };
    for (Draft::Text& text : row.texts) {
        // Both spellings of the separator are tried, and the last match in a text is replaced.
        // With 3,790 held and 3,810 needed, both may read 3.8K, and only the whole amounts show
        // that 20 are missing. A text without such a pair stays as it is.
        for (const std::string& told : {join(" / "), join("/")}) {
            const std::size_t at = text.words.rfind(told);
            if (at != text.words.npos)
                text.words.replace(at, told.size(), Util::WholeAmount(held) + " / " + Util::WholeAmount(needed));
        }
    }
}
static void TellCost(const GUI_MissileCenterWindow::CostBlock& block, RowDraft& row) {
    TellWhole(block.GetItemData()->held, block.GetItemData()->price.Value, row);
}
// A player who pays gold to have something at once keeps his boxes of resources.
static void TellBoxes(const Util::ResourceSupply& supply, RowDraft& row) {
    // With nothing in boxes there is nothing to explain.
    if (supply.inBoxes > 0)
        row.Tell(*Format(Said("{0} of it lie in your bag (at once, gold pays for them unless you open them first)"),
                         Util::WholeAmount(supply.inBoxes)));
}
static void TellNeed(const NeedBlock& block, RowDraft& row) {
    const Need& need = *block.GetItemData();
    // A need can be followed only if it leads somewhere and isn't already known to be met.
    row.onlyTells = !need.leads || (need.isJudged && need.met);
    // Costs get no such mark, as their two amounts already tell whether there is enough.
    if (!need.isCost && need.isJudged) row.BeginWith(WhetherDone(need.met));
    TellWhole(need.held, need.needed, row);
    if (need.isCost && need.id.Category() == EnumCategory::Resource)
        TellBoxes(Util::GetResourceSupply(static_cast<EnumResourcePoint>(need.id.KIND()), need.needed), row);
}
static void TellRequirement(const GUI_BuildingUpgradeWindow::RequirementBlock& block, RowDraft& row) {
    const auto& needed = *block.GetItemData();
    // Rows with a level are conditions, which are met or not. Rows for resources go on to the
    // amounts below.
    if (needed.level > 0) row.BeginWith(WhetherDone(needed.ok));
    if (needed.id.Category() != EnumCategory::Resource) return;
    const auto supply = Util::GetResourceSupply(static_cast<EnumResourcePoint>(needed.id.KIND()), needed.price);
    // The row shows stock and boxes as one sum, and TellWhole finds the text only with that same
    // sum. With 2,000 in stock and 500 in boxes it tells 2,500 as held, and TellBoxes then says
    // that 500 of it are in the bag.
    TellWhole(supply.held + supply.inBoxes, needed.price, row);
    TellBoxes(supply, row);
}
// The same rows stand in the window for details and in the one for upgrades. Only in the latter do
// they have a value for the level to come, so the words depend on which window is open.
static void TellLine(const BuildingLineBlock& block, RowDraft& row) {
    const BuildingLine& line = *block.GetItemData();
    const bool isAhead = Windows::IsOpen("GUI_BuildingUpgradeWindow");
    const bool isAdded = line.isNew && line.isSpecial;  // other lines say it in their title
    // A line that isn't new and has a value, but no value to come beside it, holds that value from
    // the next level on.
    const bool isRaised = isAhead && !line.isNew && !line.value.empty() && line.after.empty();
    if (std::string* const after = isAhead ? row.Of(*block.lblAfterValue) : nullptr) {  // "(+200)", but "(2%)"
        std::erase_if(*after, [](char sign) { return sign == '(' || sign == ')'; });
        // After the brackets are gone, the first sign or digit decides. "(2%)" becomes "2%" and
        // then "+2%", while "(+200)" and "(-5)" already have their sign and only lose the
        // brackets.
        const std::size_t value = after->find_first_of("+-0123456789");
        if (value != after->npos && std::isdigit(static_cast<unsigned char>((*after)[value])))
            after->insert(value, "+");
    }
    if (isAdded || isRaised) row.Tell(Said(isAhead ? "from the next level on" : "from this level on"));
    // The words just added say that the line is new, so the flag needn't say it again.
    if (isAdded) row.isNew = false;
}

// Each floor opens after the one before it. The first of the lower floors follows the last of the upper ones.
static std::string WhenFloorOpens(std::int64_t kind) {
    using Floors = COMMON_FORGOTTENLABORATORY_INFO;
    // Only the first requirement counts, and its KIND is the number of the floor before. Without a
    // row, a requirement or such a floor there is nothing to name, and the floor is just called
    // closed.
    const auto* const floor = Floors::Instance().GetTABLE(kind);
    const auto* const before =
        floor && !floor->Requirements.empty()
            ? Floors::Instance().GetTABLE(static_cast<std::int64_t>(floor->Requirements[0].KIND()))
            : nullptr;
    if (!before) return Said("closed");
    std::string name = Util::TextFormat(Floors::FLOOR_FORMAT_TEXT_KEY, before->FloorNum);
    // Floor numbers are told apart by the difficulty, so it is put in front when the two floors
    // differ in it.
    if (before->LevelOfDifficulty != floor->LevelOfDifficulty)
        name = Util::Text(*Format(Floors::DIFFICULTY_TEXT_KEY_FORMAT, before->LevelOfDifficulty)) + ", " + name;
    return *Format(Said("opens after: {0}"), name);
}
static void TellFloor(const GUI_ForgottenlaboratoryWindow::StageBlock& floor, RowDraft& row) {
    if (floor.GetItemData()->state == ForgottenStageState::LOCK) row.Tell(WhenFloorOpens(floor.GetItemData()->kind));
}
static void NamePrisoner(const GUI_PrisonCampWindow::Block& prisoner, RowDraft& row) {
    row.PutFirst(*prisoner.lbl_heroName);
    // This comes last, since an empty cell needs no name or other texts of a prisoner.
    if (prisoner.go_groupEmpty->active()) row.TellOnly(Said("A free cell"));
}

// TellPrice stands for four overloads, and the type given to Reads picks the right one. The popup
// for timed tasks is listed twice: TellWork adds the first line, TellPlan sees to the slider and
// the adverts, and neither needs the other.
extern const std::vector<WindowTeller> kBaseWindows = {Reads<GUI_ForgottenlaboratoryWindow>(&TellDay),
                                                       Reads<GUI_SecretsafeItemInfoWindow>(&TellFinds),
                                                       Reads<GUI_SecretsafeItemInfoPopup>(&TellFind),
                                                       Reads<GUI_BuildingDetailWindow>(&HideLevel),
                                                       Reads<GUI_DurabilityPopup>(&TellFree),
                                                       Reads<GUI_PrisonCampWindow>(&TellEarnings),
                                                       Reads<GUI_AccelPopup2>(&TellDeeds),
                                                       Reads<GUI_BuildingUpgradeWindow>(&TellPrice),
                                                       Reads<GUI_TacticsLaboratoryInfoPopup>(&TellPrice),
                                                       Reads<GUI_UnitProductWindow>(&TellPrice),
                                                       Reads<GUI_CheckMsgbox>(&TellPrice),
                                                       Reads<GUI_TimedTaskAccelerationPopup>(&TellWork),
                                                       Reads<GUI_TimedTaskAccelerationPopup>(&TellPlan)};
// Rows are matched by the type of their block, not by their window. NeedBlock and
// BuildingLineBlock belong to no single window, so their functions can't take one for granted.
extern const std::vector<RowTeller> kBaseRows = {Reads<GUI_ConstructionSlotNewPopup::Block>(&NameGift),
                                                 Reads<GUI_TimedTaskAccelerationPopup::Block>(&NameHelper),
                                                 Reads<NeedBlock>(&TellNeed),
                                                 Reads<GUI_MissileCenterWindow::CostBlock>(&TellCost),
                                                 Reads<GUI_BuildingUpgradeWindow::RequirementBlock>(&TellRequirement),
                                                 Reads<BuildingLineBlock>(&TellLine),
                                                 Reads<GUI_ForgottenlaboratoryWindow::StageBlock>(&TellFloor),
                                                 Reads<GUI_PrisonCampWindow::Block>(&NamePrisoner)};

}  // namespace game
