/*
 * Fills a bar of places with either the player's squads or outposts, one mode at a time. Slots()
 * turns the current model data into a list of places, DrawSlots() hands that list to the sheet,
 * and each Block draws its own place and then keeps clocks and distances moving in update(). The
 * mode in s_mode decides which list is built, and the m_isSwitching fields let SwitchMode() carry
 * the places over one by one. New marks, changed marches and battle results arrive as events and
 * reach a Block through its slot's place, so the list has to be drawn before a Block is looked up.
 */
#include "ui/main/GUI_MainSquadStatusMenuBar.h"

#include <algorithm>
#include <cmath>

#include "core/FieldMove.h"
#include "core/math/Random.h"
#include "core/scene/AnimatorExtension.h"
#include "core/text/Text.h"
#include "core/time/GameTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_MONSTER_HUNTING_DIALOGUE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "engine/Named.h"
#include "events/BattleEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/BattleLists.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/GuildAreas.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/TaskSlots.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_LockToolTip.h"

namespace game {

using Bar = GUI_MainSquadStatusMenuBar;
using Slot = Bar::Slot;
using SlotState = Bar::SlotState;
using UIState = Bar::UIState;

static constexpr std::uint64_t kOutpostCapacity =
    BuffContents::EffectID(EnumBuffCategory::CapacityStructure, EnumCategory::IsleOutpost);

// The result can be null, for instance when the outpost has gone since its slot was made, so
// callers test it before use.
static Ptr<const FODIsleOutpost> OutpostOf(const ObjID& id) {
    return Field::FieldObjectContainer().GetGlobalObjectData<FODIsleOutpost>(id);
}

// What the slots show

static std::vector<Slot> UsedBySquads() {
    // Scouts come before groups, and this order decides the places. A scout's slot has a march but
    // no squads; a group's slot may have squads but an empty march.
    std::vector<Slot> slots;
    const Util::TroopSlots used = Util::GetTroopSlotUseInfo();
    for (const ObjID& scout : used.scouts) slots.push_back({.state = SlotState::USE, .march = scout});
    for (const auto& [host, march, squads] : used.groups) {
        slots.push_back({.state = SlotState::USE, .march = march, .host = host, .squads = squads});
    }
    return slots;
}
static std::vector<Slot> UsedByOutposts() {
    std::vector<Ptr<const FODIsleOutpost>> outposts;
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) {
        const auto outpost = std::dynamic_pointer_cast<const FODIsleOutpost>(isle);
        // The cast drops isles of other kinds, and an outpost with status None takes up no place.
        if (outpost && outpost->Status != EnumOutpostStatus::None) outposts.push_back(outpost);
    }
    // Names compare without regard to case, and the database ID breaks ties. Without it, two
    // outposts called "Alpha" and "alpha" could swap places between two drawings.
    std::ranges::sort(outposts, {}, [](const auto& outpost) {
        return std::pair(ToLower(outpost->GetOutpostName()), outpost->MyObjID.DatabaseID());
    });
    std::vector<Slot> slots;
    for (const auto& outpost : outposts) {
        slots.push_back({.mode = UIState::Outpost, .state = SlotState::USE, .host = outpost->MyObjID});
    }
    return slots;
}
static std::vector<Slot> UsedSlots(UIState mode) {
    return mode == UIState::Squad ? UsedBySquads() : UsedByOutposts();
}
static std::vector<ObjID> Marks(UIState mode) {
    return Util::OpenedSlotMarks(mode == UIState::Squad ? OpenedSlot::Troop : OpenedSlot::Outpost);
}

// Used places come first, then empty, openable and locked ones. With 5 active, 1 newly opened and
// 2 used, this gives 2 USE, 2 EMPTY and 1 OPENABLE, then 1 LOCK if 5 is below the maximum: 6
// places in all.
std::vector<Slot> GUI_MainSquadStatusMenuBar::Slots() const {
    const bool ofSquads = s_mode == UIState::Squad;
    std::vector<Slot> slots = UsedSlots(s_mode);
    const int used = static_cast<int>(slots.size()), opened = static_cast<int>(OpenedMarks().size());
    const int active = ofSquads ? Util::GetActiveTroopSlotCount() : Util::GetOutpostSlotCount();
    const int most =
        ofSquads ? +COMMON_CONST_INFO::CAPACITY_TASK_TROOP_MAX : +COMMON_CONST_INFO::OUTPOST_SLOT_MAX_COUNT;
    // A count of zero or less adds nothing, so the differences passed in below need no check of
    // their own. HasUnlocked gets the index among the openable places, not the place in the whole
    // list.
    const auto add = [&](SlotState state, int count) {
        for (int i = 0; i < count; ++i) {
            slots.push_back({.state = state, .unlocks = state == SlotState::OPENABLE && HasUnlocked(i)});
        }
    };
    // Newly opened places are already part of the active count, so they are taken off here and
    // added as OPENABLE instead.
    add(SlotState::EMPTY, active - opened - used);
    add(SlotState::OPENABLE, opened);
    // One locked place at most stands for everything that can still be opened.
    add(SlotState::LOCK, active < most ? 1 : 0);
    // Pads the list to the length it had in the old mode. Going from 6 places to 4 adds 2 GONE
    // ones, so that the old parts there still have a block in which to close.
    if (m_isSwitching) add(SlotState::GONE, m_before - static_cast<int>(slots.size()));
    for (int place = 0; place < static_cast<int>(slots.size()); ++place) {
        Slot& slot = slots[static_cast<std::size_t>(place)];
        slot.place = place;
        slot.mode = s_mode;
        if (!m_isSwitching) continue;
        // With m_switched at 2, places 0 and 1 play their change while the rest wait and go on
        // showing the old mode.
        slot.toMode = place < m_switched ? Slot::Switch::Plays : Slot::Switch::Waits;
        slot.hadOther = place < m_before;
    }
    return slots;
}

// The window

void GUI_MainSquadStatusMenuBar::OnBuilt() {
    using Me = GUI_MainSquadStatusMenuBar;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_SQUAD,
                         ID::DATA_BASE_INFO_HERO, ID::UPDATE_USER_BUFF});
    Draws(&Me::ShowNews);
    BindControlEvent(btn_SheetToggle, &Me::OnClickFieldTaskToggle);
    BindSheetEvent(sheetSquadStatus, eSheetEvent::ItemClicked, &Me::OnClickSlot);
    ReceiveGameEvent(&Me::OnMarksChanged);
    ReceiveGameEvent(&Me::OnMarchesChanged);
    ReceiveGameEvent(&Me::OnBattleResult);
    Listen();
}
void GUI_MainSquadStatusMenuBar::OnOpened(const Param&) {
    // While this flag is set, Slots() pads the list and unlocking is held back, so a bar that
    // opens must start without it.
    m_isSwitching = false;
}
void GUI_MainSquadStatusMenuBar::ShowNews() {
    if (!m_isSwitching) TryUnlockSlots();  // otherwise SwitchMode does it at its end
    TryOpenRecommendedGuild();
}
void GUI_MainSquadStatusMenuBar::OnClosed(bool forced) {
    SlotBar::OnClosed(forced);
    GuiScene()->CloseDisplay<GUI_LockToolTip>();
}
std::vector<ObjID> GUI_MainSquadStatusMenuBar::OpenedMarks() const {
    return Marks(s_mode);
}

// Marks of squads win over marks of outposts. Once the squads' marks are gone, the next call moves
// on to the outposts; with no marks at all the mode stays as the player left it.
void GUI_MainSquadStatusMenuBar::ShowAll() {
    if (!Marks(UIState::Squad).empty()) {
        s_mode = UIState::Squad;
    } else if (!Marks(UIState::Outpost).empty()) {
        s_mode = UIState::Outpost;
    }
    ShowSlots();
}
void GUI_MainSquadStatusMenuBar::DrawSlots() {
    for (const UIState mode : {UIState::Squad, UIState::Outpost}) {
        const auto index = static_cast<std::size_t>(mode);
        const bool isOn = mode == s_mode;
        const std::size_t used = UsedSlots(mode).size();
        const StateToggle& lamp = listStateToggle[index];
        lamp.icon->grayscale = !isOn;
        lamp.goLight->setActive(isOn);
        lamp.goInActive->setActive(!isOn);
        // The count appears on the toggle of the mode that is not shown, and there only if
        // something is in use, to tell the player what is behind it.
        listToggleNudge.objectAt(index).setActive(!isOn && used > 0);
        listToggleNudge[index].lblCount->text = std::to_string(used);
    }
    // The place serves as the key of an item, and the same number later finds its Block through
    // GetSheetBlockHandler.
    sheetSquadStatus->ShowItems<Block>(Slots(), &Slot::place);
}

// Switching between squads and outposts, one place after the other

void GUI_MainSquadStatusMenuBar::OnClickFieldTaskToggle() {
    // Switching would replace the list under a running unlock, so the tap is dropped.
    if (IsUnlocking()) return;
    m_switch.stop();
    // Must be counted before s_mode changes. If a running switch was stopped just above,
    // m_isSwitching is still set and its GONE places are counted too, so a second tap halfway from
    // 6 places to 4 still starts from 6.
    const int before = static_cast<int>(Slots().size());
    s_mode = s_mode == UIState::Squad ? UIState::Outpost : UIState::Squad;
    GuiScene()->CloseDisplay<GUI_LockToolTip>();
    m_switch = run(SwitchMode(before));
}
// The first drawing leaves all places waiting; then one more starts every tenth of a second. Six
// places take six steps and a last pause, about 0.7 seconds.
Routine GUI_MainSquadStatusMenuBar::SwitchMode(int before) {
    m_isSwitching = true;
    m_before = before;
    m_switched = 0;
    ShowSlots();
    // The item count is read anew on each pass, because the list may grow or shrink during the
    // waits.
    while (m_switched < sheetSquadStatus->ItemCount()) {
        co_await seconds(0.1);
        ++m_switched;
        ShowSlots();
    }
    // Gives the last place its own tenth of a second before the flag falls and the closing parts
    // and GONE places disappear.
    co_await seconds(0.1);
    m_isSwitching = false;
    ShowSlots();
    // Unlocking was held back by the callers that saw m_isSwitching, so it is made up for here,
    // after the flag is cleared.
    TryUnlockSlots();
}

// Newly opened places

void GUI_MainSquadStatusMenuBar::PlayEffectSlotUnlock() {
    // Comes first because it may change the mode: OpenedMarks() answers for s_mode, so the bar has
    // to stand on the mode with marks before unlocking is tried.
    ShowAll();
    if (!m_isSwitching) TryUnlockSlots();  // otherwise SwitchMode does it at its end
}
void GUI_MainSquadStatusMenuBar::OnMarksChanged(const DATA_BASE_INFO_NEWMARK& changed) {
    for (const auto& [mark, removed] : changed.updatedItemDic) {
        const auto kind = static_cast<OpenedSlot>(mark.KIND());
        // The kind alone is not enough, since its number is cast without a check and has this
        // meaning only within the Operation category.
        const bool isMine = mark.Category<EnumNewMark>() == EnumNewMark::Operation &&
                            (kind == OpenedSlot::Troop || kind == OpenedSlot::Outpost);
        if (!isMine) continue;
        if (removed) {
            PlayEffectSlotUnlock();  // the other mode may have newly opened places, too
        } else if (!SubSequentJobManager::Waiting<SubSequentJob_SquadOutpostSlotUnlock>()) {
            // One waiting job is enough for several new marks, because PlayEffectSlotUnlock reads
            // all marks afresh when the job runs.
            SubSequentJobManager::Push(SubSequentJob_SquadOutpostSlotUnlock());
        }
    }
}
Routine SubSequentJob_SquadOutpostSlotUnlock::Run() const {
    co_await nextFrame();
    // Scene and bar are looked up after the wait, not before, as either may have gone by the next
    // frame. If the bar is closed the job ends without effect.
    GUIScene* const scene = GUIScene::Instance();
    auto* const bar = scene ? scene->GetDisplay<GUI_MainSquadStatusMenuBar>() : nullptr;
    if (bar && bar->IsOpened()) bar->PlayEffectSlotUnlock();
}

// Taps

void GUI_MainSquadStatusMenuBar::OnClickSlot(Slot& slot) {
    if (slot.state == SlotState::LOCK) {
        // The block is null when the sheet has none for this place; the tooltip then opens at the
        // origin.
        const Block* const block = sheetSquadStatus->GetSheetBlockHandler<Block>(slot.place);
        const Vec3 place = block ? block->goToolTipRoot->position() : Vec3();
        using enum GUI_LockToolTip::UICategory;
        Open<GUI_LockToolTip>({.eUICategory = slot.mode == UIState::Squad ? CUSTOM_TROOP : REQUIREMENT,
                               .buffContentID = kOutpostCapacity,
                               .position = {place.x, place.y}});
    } else if (slot.state != SlotState::USE) {
        // Places that are empty, openable or gone do not react to a tap.
        return;
    } else if (slot.mode == UIState::Outpost) {
        const auto outpost = OutpostOf(slot.host);
        if (!outpost) return;
        Util::ShowOnField(
            {.cell = outpost->Cell(), .target = outpost->MyObjID, .click = true, .zoom = Util::FieldZoom::Nearest});
    } else if (!slot.march.IsEmpty()) {
        // A march is followed first. Squads without one are found through the first squad of the
        // group.
        Util::GotoFieldTask(slot.march, Util::FieldZoom::Kept);
    } else if (!slot.squads.empty()) {
        Util::GotoSquad(slot.squads.front(), Util::FieldZoom::Kept);
    }
}

// Events of marches

template <class Call>
void GUI_MainSquadStatusMenuBar::ForEachBlock(const Call& call) {
    // Visits the slots that have a block at the moment and skips the others, so callers need not
    // test for null. Outposts are skipped because their slots carry no march to compare.
    for (Slot* const slot : sheetSquadStatus->GetAllItemDatas<Slot>()) {
        Block* const block = sheetSquadStatus->GetSheetBlockHandler<Block>(slot->place);
        if (block && slot->mode == UIState::Squad) call(*slot, *block);
    }
}
// Sometimes shows a hint at a march that qualifies for it. The chance is drawn once per event, not
// per march, in parts of 10,000: a rate of 2,500 lets rolls 0 to 2,499 pass, a quarter of the
// events.
void GUI_MainSquadStatusMenuBar::OnMarchesChanged(const DATA_BASE_INFO_FIELDTASK& changed) {
    constexpr std::size_t kAll = 10'000;
    const auto isOutpost = [](const auto& isle) { return isle->MyObjID.Category() == EnumCategory::IsleOutpost; };
    if (s_mode != UIState::Squad || !Util::IsOutpostLearnPeriod() ||
        !std::ranges::any_of(Field::FieldObjectContainer().MyIsles(), isOutpost) ||
        static_cast<int>(RandomBelow(kAll)) >= COMMON_FIELD_BUILDING_INFO::OUTPOST_LEARN_TOOLTIP_RATE) {
        return;
    }
    const auto concerns = std::ranges::find_if(changed.dicChangedData, [&](const auto& each) {
        const auto& [id, march] = each;
        // The flag in dicChanged is true for a removed march, so a march qualifies only if it is
        // listed there as not removed and its data is present.
        const auto removed = changed.dicChanged.find(id);
        return march && removed != changed.dicChanged.end() && !removed->second &&
               Util::IsNeedToShowOutpostLearn(*march);
    });
    if (concerns == changed.dicChangedData.end()) return;
    const ObjID march = concerns->first;
    // The march may be new and without a slot yet. List and blocks are brought up to date first,
    // or the search below could miss it.
    ShowSlots();
    sheetSquadStatus->UpdateAllItems();
    ForEachBlock([&](const Slot& slot, Block& block) {
        if (slot.march == march) block.ShowOutpostLearnToolTip();
    });
}
void GUI_MainSquadStatusMenuBar::OnBattleResult(const BATTLE_FINISH_RESULT_SQUAD& result) {
    const auto fought = Field::FieldTaskContainer().GetData(result.FieldTaskID);
    if (!fought) return;
    ForEachBlock([&](const Slot& slot, Block& block) {
        // In a rally the result carries the rally's own march, while the player's slot holds the
        // march that joined it, so the members are searched as well.
        const auto& members = fought->RallyInfo.MemberIds;
        const bool joined = fought->IsRallyType() && std::ranges::find(members, slot.march) != members.end();
        // The test for an empty march keeps places without one from matching an empty ID among the
        // members.
        if (slot.march == result.FieldTaskID || (joined && !slot.march.IsEmpty())) block.ShowBattleResult(result);
    });
}

// Drawing a place

void GUI_MainSquadStatusMenuBar::Block::OnUpdatedBlock(const Slot& slot) {
    ShowParts(slot);
    // An empty name shows no effect, so a block reused for another slot does not keep the previous
    // unlock effect.
    SceneObject* const made = unlockEffect.Show(slot.unlocks ? "FX_UI_SLOT_UNLOCK" : "");
    for (Animator* const animator : made ? made->getAll<Animator>(true) : std::vector<Animator*>()) {
        animator->play("gui_squadeventlock_open");
    }
    ShowPlace(slot);
    // Start line and battle result share one speech bubble, and a running result keeps it.
    if (!m_result) SayStartLine(slot);
}
void GUI_MainSquadStatusMenuBar::Block::ShowPlace(const Slot& slot) {
    const bool isUsed = slot.state == SlotState::USE, isEmpty = slot.state == SlotState::EMPTY;
    const bool isLocked = slot.state == SlotState::LOCK || slot.state == SlotState::OPENABLE;
    const bool ofSquads = slot.mode == UIState::Squad;
    // ShowSquad would bring back the labels that PlayBattleResult has hidden. That routine calls
    // ShowPlace itself when it ends, so nothing drawn in between is lost.
    if (ofSquads && m_result) return;
    (ofSquads ? goSquadSlotUse : goOutpostSlotUse)->setActive(isUsed);
    (ofSquads ? goSquadSlotEmpty : goOutpostSlotEmpty)->setActive(isEmpty);
    (ofSquads ? goSquadSlotLock : goOutpostSlotLock)->setActive(isLocked);
    Util::SpriteTo(sprOutpostIconEmpty, "SQUAD_STATUS_SLOT_EMPTY_OUTPOST");
    if (!isUsed) return;
    ofSquads ? ShowSquad(slot) : ShowOutpost(slot);
}
// Clears what is meant to show for a moment only, so that a block switched on again does not begin
// with an old effect, result or bubble.
void GUI_MainSquadStatusMenuBar::Block::onDisable() {
    unlockEffect.Show({});
    aniSquadBattleResult->object().setActive(false);
    lblSquadSpeechBubble->object().setActive(false);
}

// While the bar switches modes, the old mode's part closes as the new one's opens.
void GUI_MainSquadStatusMenuBar::Block::ShowParts(const Slot& slot) {
    using enum Slot::Switch;
    // The slot already carries the new mode, so the old part is the one of the other mode. Waits
    // shows the old part alone, Plays shows both, and Done shows the new part alone; a GONE place
    // never gets a new part.
    const bool isNew = slot.toMode != Waits && slot.state != SlotState::GONE;
    const bool isOld = slot.toMode != Done && slot.hadOther;
    const bool ofSquads = slot.mode == UIState::Squad;
    goParentSquadSlot->setActive(ofSquads ? isNew : isOld);
    goParentOutpostSlot->setActive(ofSquads ? isOld : isNew);
    // SwitchMode redraws every tenth of a second. Remembering the last state lets the animations
    // start once, on the change to Plays, instead of restarting with each drawing.
    if (std::exchange(m_toMode, slot.toMode) == slot.toMode || slot.toMode != Plays) return;
    if (isOld) (ofSquads ? aniOutpostSlot : aniSquadSlot)->play("gui_mainsquadstatusmenubar_in");
    if (isNew) (ofSquads ? aniSquadSlot : aniOutpostSlot)->play("gui_mainsquadstatusmenubar_out");
}

static std::string TargetNameOf(const FieldTaskObj& march) {
    const auto target =
        Util::MakeFieldObjectUIData_FieldTask(march.MyObjID, true, Util::FieldObjectInfoForUI::UIType::UI_01);
    const bool hasLevel = target.IsValidLevel() || march.FieldTaskState == EnumFieldTaskState::GoToRallyPoint;
    return Util::MakeNameTagText(hasLevel ? std::to_string(target.Level) : "", target.GuildNick, target.Name);
}
// A march on its way shows the name of its target instead of its activity. What a march gathers is shown elsewhere.
static std::string TextOf(const FieldTaskObj& march, const SquadActivity& activity) {
    const EnumFieldTaskKind kind = march.FieldTaskKind();
    // Relies on the order of the enum: every kind from Move to City counts, so a value inserted
    // between them would count too.
    const bool isKnown = kind >= EnumFieldTaskKind::Move && kind <= EnumFieldTaskKind::City;
    // The empty text makes ShowSquad hide the state label while the march gathers.
    if (march.IsResourceCollecting()) return {};
    if (march.FieldTaskState == EnumFieldTaskState::GoToRallyPoint || (march.IsGotoTarget() && isKnown)) {
        return TargetNameOf(march);
    }
    return activity.text;
}
static std::string CollectedBy(const FieldTaskObj& march) {
    const std::int64_t all = march.ResourceInfo.ResourceAmount;
    if (march.ResourceInfo.IsEmpty()) return "0";
    // The amount is estimated from the time passed, not read from the march. A quarter of the way
    // through, a load of 10,000 gives 2,500. A duration of zero is taken as 1 to avoid dividing by
    // zero, and the clamp keeps the estimate between nothing and the full load.
    const double part = static_cast<double>(GameTimer::Now().count() - march.BeginTime) /
                        static_cast<double>(std::max<std::int64_t>(march.Duration(), 1));
    return Util::MakeAmountString(static_cast<std::int64_t>(std::clamp(part, 0., 1.) * static_cast<double>(all))) +
           "/" + Util::MakeAmountString(all);
}

void GUI_MainSquadStatusMenuBar::Block::ShowSquad(const Slot& slot) {
    struct IconLook {
        std::string_view icon, background;
    };
    constexpr std::string_view kPeaceful = "SQUAD_STATUS_SLOT_ICON_BG_01", kFighting = "SQUAD_STATUS_SLOT_ICON_BG_02";
    // Indexed by the value of SquadActivity::Icon, so the rows must keep the order of that enum.
    // None has no row and is ruled out by hasIcon before the lookup.
    static constexpr IconLook kIcons[] = {
        {"SQUAD_STATUS_SLOT_ICON_01", kFighting}, {"SQUAD_STATUS_SLOT_ICON_02", kPeaceful},
        {"SQUAD_STATUS_SLOT_ICON_03", kPeaceful}, {"SQUAD_STATUS_SLOT_ICON_04", kPeaceful},
        {"SQUAD_STATUS_SLOT_ICON_05", kPeaceful}, {"SQUAD_STATUS_SLOT_ICON_06", kFighting},
        {"SQUAD_STATUS_SLOT_ICON_07", kFighting}, {"SQUAD_STATUS_SLOT_ICON_08", kPeaceful},
    };
    const auto march = Field::FieldTaskContainer().GetData(slot.march);
    // Without march data the activity follows from where the group stands and its first squad, or
    // an empty ID if it has no squads.
    m_activity =
        march ? ActivityOf(*march) : ActivityAt(slot.host, slot.squads.empty() ? ObjID() : slot.squads.front());
    Util::SpriteTo(sprSquadIcon, PortraitKeyOf(march.get(), slot.squads));

    const bool hasIcon = m_activity.icon != SquadActivity::Icon::None;
    const bool fights = m_activity.icon == SquadActivity::Icon::IsRunningBattle;
    goSquadStateIconRoot->setActive(hasIcon);
    goSquadStateIconBasicRoot->setActive(!fights);
    goSquadBattleIcon->setActive(fights);
    if (hasIcon) {
        const IconLook& look = kIcons[static_cast<std::size_t>(m_activity.icon)];
        Util::SpriteTo(sprSquadStateIcon, look.icon);
        Util::SpriteTo(sprSquadStateBG, look.background);
    }

    const bool collects = march && march->IsResourceCollecting();
    lblSquadState->text = march ? TextOf(*march, m_activity) : m_activity.text;
    Show(lblSquadState, !lblSquadState->text.empty());
    Show(lblSquadTime, m_activity.hasClock);
    // The bar also appears for a waiting number without a clock, which is why ShowClock tests the
    // same two conditions.
    Show(prgSquadTime, m_activity.hasClock || m_activity.number > 0);
    Show(goWaitIcon, m_activity.number > 0);
    lblWaitNumber->text = std::to_string(m_activity.number);
    Util::TextTo(lblWaitDesc, "COMMON_BATTLE_WAITING_NUMBER");
    Show(sprSquadResourceCollectIcon, collects);
    Show(lblSquadResourceCollect, collects);
    if (collects) {
        Util::SetIcon(sprSquadResourceCollectIcon, ObjID(EnumCategory::Resource, march->ResourceInfo.eResourceType));
    }
    const bool isRepeated = march && !march->RelayActionInfo.IsEmpty() && !march->IsBattleState();
    Show(lblRelayActionCount, isRepeated);
    if (isRepeated) {
        const auto& [current, most] = march->RelayActionInfo;
        // Shows what is left, not what is done: 3 of 10 gives "7/10".
        lblRelayActionCount->text = std::to_string(most - current) + "/" + std::to_string(most);
    }
    // Fills in the times at once, so the labels just shown do not carry old values until the next
    // update().
    ShowClock();
}

static float PartOf(std::int64_t begin, std::int64_t end) {
    // At least 1, so that equal begin and end times do not divide by zero. From 100 to 300, a
    // current time of 150 gives 0.25.
    const double whole = static_cast<double>(std::max<std::int64_t>(end - begin, 1));
    return static_cast<float>(static_cast<double>(GameTimer::Now().count() - begin) / whole);
}
void GUI_MainSquadStatusMenuBar::Block::ShowClock() {
    const Slot* const slot = GetItemData();
    const auto march = slot ? Field::FieldTaskContainer().GetData(slot->march) : nullptr;
    // Stands before the early return because the gathered amount grows even when the activity has
    // neither clock nor number.
    if (march && march->IsResourceCollecting()) lblSquadResourceCollect->text = CollectedBy(*march);
    if (!m_activity.hasClock && m_activity.number == 0) return;
    prgSquadTime->value = PartOf(m_activity.BeginTime, m_activity.EndTime);
    const std::string left = Util::GameTimeSpanToDigitalStringNonMinus(m_activity.EndTime);
    // The formatter gives a bare "0" at the end, which is replaced to keep the look of a clock.
    lblSquadTime->text = left == "0" ? "00:00" : left;
}
void GUI_MainSquadStatusMenuBar::Block::update() {
    const Slot* const slot = GetItemData();
    if (!slot || slot->state != SlotState::USE) return;
    // Squads need just their clock renewed. An outpost is drawn anew each time, since its distance
    // changes whenever the view moves over the map.
    slot->mode == UIState::Squad ? ShowClock() : ShowOutpost(*slot);
}

void GUI_MainSquadStatusMenuBar::Block::ShowOutpost(const Slot& slot) {
    const auto outpost = OutpostOf(slot.host);
    if (!outpost) return;
    const FieldCell eye = Field::Instance().EyesightCoord();
    // Straight distance from the cell in view, with the fraction cut off: 3 and 4 cells apart
    // gives 5, while 2 and 2 gives 2.
    const auto distance = static_cast<int>(std::hypot(outpost->PosX - eye.x, outpost->PosY - eye.y));
    const OutpostRow* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(
        static_cast<std::int64_t>(outpost->MyObjID.KIND()), outpost->Level);
    lblOutpostName->text = outpost->GetOutpostName();
    Util::TextFormatTo(lblOutpostDistance, "COMMON_UI_FIELD_SQUAD_DISTANCE_IFNO", distance);
    lblHeroCount->text = std::to_string(User::SquadContainer().GetSquadsAt(slot.host).size());
    // Without a table row for this kind and level the icon is left as it is.
    if (row) Util::SpriteTo(sprOutpostIcon, row->RoundPortraitSpriteKey);
    Show(barOutpostTime, outpost->ExistTask());
    Show(goOutpostStateIconRoot, outpost->ExistTask());
    if (!outpost->ExistTask()) return;
    barOutpostTime->value = PartOf(outpost->TaskBeginTime, outpost->TaskEndTime);
    Util::SpriteTo(sprOutpostStateIcon, "SQUAD_STATUS_SLOT_ICON_08");
    Util::SpriteTo(sprOutpostStateBG, "SQUAD_STATUS_SLOT_ICON_BG_01");
}

// Battle results and speech bubbles

void GUI_MainSquadStatusMenuBar::Block::ShowBattleResult(const BATTLE_FINISH_RESULT_SQUAD& result) {
    const Slot* const slot = GetItemData();
    // Reads the slot's own march, which in a rally is not the one named in the result.
    const auto march = slot ? Field::FieldTaskContainer().GetData(slot->march) : nullptr;
    if (!march) return;
    const bool hasWon = march->WinSide == TeamSide::TEAM_SIDE_ATTACKER;
    const std::string_view said =
        hasWon ? CLIENT_MONSTER_HUNTING_DIALOGUE::Instance().GetBattleResultText(march->MonsterInfo().MonsterKillGrade)
               : "";
    // A hint still running would hide the shared bubble in the middle of the result, and an
    // earlier result would hide the label of this one.
    m_hint.stop();
    m_result.stop();
    m_result = run(PlayBattleResult(result.bWin, said.empty() ? std::string() : Util::Text(said)));
}
Routine GUI_MainSquadStatusMenuBar::Block::PlayBattleResult(bool win, std::string speech) {
    lblSquadSpeechBubble->text = speech;
    Show(lblSquadSpeechBubble, !speech.empty());
    // ShowClock goes on setting values meanwhile but does not touch visibility, so these stay
    // hidden until ShowPlace runs at the end.
    for (Component* const hidden :
         std::initializer_list<Component*>{prgSquadTime, lblSquadState, lblSquadTime, lblRelayActionCount}) {
        Show(hidden, false);
    }
    Show(aniSquadBattleResult, true);
    co_await Play(aniSquadBattleResult, win ? "fx_ui_label_win" : "fx_ui_label_lose");
    Show(aniSquadBattleResult, false);
    Show(lblSquadSpeechBubble, false);
    // Must be cleared before ShowPlace, which returns early for squads as long as m_result is set.
    // The slot is fetched anew because the block may hold another one after the wait.
    m_result = {};
    if (const Slot* const slot = GetItemData()) ShowPlace(*slot);
}
void GUI_MainSquadStatusMenuBar::Block::ShowOutpostLearnToolTip() {
    // A battle result has the bubble to itself, so the hint is dropped rather than delayed.
    if (m_result) return;
    m_hint.stop();
    m_hint = run(Say(Util::Text("MONSTER_HUNTING_TOOLTIP_NOTICE"), 3));
}
void GUI_MainSquadStatusMenuBar::Block::SayStartLine(const Slot& slot) {
    if (std::exchange(m_march, slot.march) != slot.march) {  // the bubble of the previous march goes with it
        m_hint.stop();
        Show(lblSquadSpeechBubble, false);
    }
    const auto march = Field::FieldTaskContainer().GetData(slot.march);
    // m_started keeps the line from being said again on every redraw of the same march.
    if (!march || march->IsCombackFinish() || m_started == slot.march) return;
    const int monster = march->MonsterInfo().Level;
    const int length = COMMON_CONST_INFO::FIELD_SQUAD_UI_SPEECH_BUBBLE_BATTLE_START_TIME;
    // The line belongs to the first seconds of a march. With a length of 3, one that began 5
    // seconds ago stays silent, so opening the bar late does not bring up old lines. Level 0 means
    // there is no monster to speak of.
    if (monster == 0 || GameTimer::Now() >= TimeSpan(march->BeginTime) + std::chrono::seconds(length)) return;
    // Set before the text is looked up, so a march without a line is not looked up again either.
    m_started = slot.march;
    // Chosen by the difference in levels: a player of level 20 against a monster of level 15 gives
    // 5, and a stronger monster gives a negative number.
    const auto line = CLIENT_MONSTER_HUNTING_DIALOGUE::Instance().GetBattleStartText(User::UserLevel() - monster);
    if (line.empty()) return;
    m_hint.stop();
    m_hint = run(Say(Util::Text(line), length));
}
// Callers keep the handle in m_hint and stop it before starting another, since an older run would
// hide the newer text when its time is up.
Routine GUI_MainSquadStatusMenuBar::Block::Say(std::string speech, double length) {
    lblSquadSpeechBubble->text = speech;
    Show(lblSquadSpeechBubble, true);
    co_await seconds(length);
    Show(lblSquadSpeechBubble, false);
}

static const Named<GUI_MainSquadStatusMenuBar> s_named;

}  // namespace game
