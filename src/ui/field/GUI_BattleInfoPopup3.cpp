/*
 * Shows where squads can leave from before a march: the target in the middle of a small map, the
 * player's base and outposts around it, with the target's portrait, rewards and a matching event.
 * ShowAll finds the target with FindEnd and passes it to ShowStarts, ShowEnd and ShowEvent; later
 * changes of squads or field objects arrive in FollowSquads. The lists m_starts and m_spots and
 * the slots on the map share one index, nearest start first. The choice is kept in m_start as an
 * id, so it survives when the list is rebuilt. OnClickGo puts that id into a copy of the departure
 * and hands it to the window for choosing squads.
 */
#include "ui/field/GUI_BattleInfoPopup3.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/RaderSearchContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "model/troops/SquadContainer.h"
#include "platform/shop/PaymentManager.h"
#include "requests/FunnelLog.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

using InfoType = Util::FieldObjectInfoForUI::UIType;

void GUI_BattleInfoPopup3::OnBuilt() {
    using Me = GUI_BattleInfoPopup3;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    // Changes of each of these kinds can alter the list of starts or the number of free heroes, so
    // they share one handler.
    RefreshOn({ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_FIELDTASK,
               ID::DATA_BASE_INFO_FIELD_OBJECT},
              &Me::FollowSquads);
    for (int i = 0; i < kStarts; ++i) {
        BindControlEvent(listStartPosUI[static_cast<std::size_t>(i)].btn, &Me::OnClickStart, i);
    }
    BindControlEvent(btnGoAttack, &Me::OnClickGo);
    BindControlEvent(btnGoEvent, &Me::OnClickEvent);
    Every(1s, &Me::ShowEventTime);
}
// The list must be empty for a new opening. Otherwise ShowAll would take the starts of the last
// opening for a drawn map and keep them when the new target is gone.
void GUI_BattleInfoPopup3::Begin() {
    m_start = {};
    m_isPlayersChoice = false;
    m_starts.clear();
}
// When the target is gone, the map stays as it is, since it has no middle any more. The button tells the player if his
// own march has lost its target.
static bool IsGone(const ObjID& target) {
    // An empty id stands for a departure without a target object, such as a new outpost, and never
    // counts as gone.
    return !target.IsEmpty() && !Field::FieldObjectContainer().GetData(target);
}
void GUI_BattleInfoPopup3::ShowAll() {
    const End end = FindEnd();
    // With no starts drawn yet the popup is filled in even for a missing target, so that it
    // doesn't open blank.
    if (IsGone(end.id) && !m_starts.empty()) return;
    // Remembers whether the distances were measured from a real target. FollowSquads needs this to
    // tell a small refresh from drawing everything again.
    m_isPlaced = !IsGone(end.id);
    ShowStarts(end);
    ShowEnd(end);
    ShowEvent(end);
}
void GUI_BattleInfoPopup3::FollowSquads() {  // squads leave and come home while the popup is open
    const End end = FindEnd();
    if (IsGone(end.id)) return;
    // Once the map has its middle, only the starts can change. If the popup opened before the
    // target was known, portrait, rewards and event are still to be drawn as well.
    if (m_isPlaced) return ShowStarts(end);
    // The automatic choice was made with distances from a wrong middle, so it is dropped and
    // ChooseStart decides again. A start that the player clicked stays.
    if (!m_isPlayersChoice) m_start = {};  // another one may be the nearest
    ShowAll();
}
void GUI_BattleInfoPopup3::OnClosed(bool) {
    Util::CloseToolTip();
}

// The target

GUI_BattleInfoPopup3::End GUI_BattleInfoPopup3::FindEnd() const {
    // Turns the three kinds of departure into one description of the middle of the map. A new
    // outpost has a cell but no id, a march leads to its target, and a rally to its meeting place
    // rather than to what it will attack.
    const SquadDeparture& departure = m_param.departure.departure;
    if (const auto* const outpost = std::get_if<OutpostDeparture>(&departure)) {
        const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(1, 1);
        return {.cell = outpost->cell, .portrait = row ? std::string(row->RoundPortraitSpriteKey) : ""};
    }
    const auto* const march = std::get_if<FieldDeparture>(&departure);
    const auto* const rally = std::get_if<RallyDeparture>(&departure);
    End end{.id = march   ? march->targetID
                  : rally ? rally->meetingID
                          : ObjID(),
            .isAlly = false,
            .mustExist = march != nullptr};
    const auto object = Field::FieldObjectContainer().GetData(end.id);
    // The id is kept even though cell and portrait are missing, since IsGone recognises a lost
    // target by an id without an object.
    if (!object) return end;
    end.cell = object->Cell();
    // The meeting place of a rally counts as friendly without asking the container.
    end.isAlly = rally || Field::FieldObjectContainer().IsAllyFieldObject(end.id);
    const auto info = march ? Util::MakeFieldObjectUIData_FieldObject(end.id, InfoType::UI_00)
                            : Util::MakeFieldObjectUIData_FieldTask(rally->rallyID, false, InfoType::UI_00);
    if (info.IsValid) end.portrait = info.IconKey;
    return end;
}
void GUI_BattleInfoPopup3::ShowEnd(const End& end) {
    enum { Enemy, Outpost, OtherFriend };
    Show(goMonsterBG, !end.isAlly);
    Show(goAllyBG, end.isAlly);
    Util::SpriteTo(sprIconBG,
                   end.isAlly ? "SPR_UI_BATTLEINFO_PORTRAIT_BG_ALLY" : "SPR_UI_BATTLEINFO_PORTRAIT_BG_ENEMY");
    Util::SpriteTo(sprIcon, end.portrait);
    // An empty id is an outpost yet to be built. For an enemy this value has no effect, because
    // the next line tests isAlly first: a hostile outpost shows the enemy icon.
    const bool isOutpost = end.id.IsEmpty() || end.id.Category() == EnumCategory::IsleOutpost;
    centerTypeIcon->SetTurnon(!end.isAlly ? Enemy : isOutpost ? Outpost : OtherFriend);

    enum { HaveRewards = 1, NoRewards_GoEnemy, NoRewards_GoAlly };
    std::vector<Reward> rewards = FindRewards(end);
    // This must come before the list is moved into the sheet, as it still asks whether the list is
    // empty.
    rdoRewardOnOff->SetTurnon(!rewards.empty() ? HaveRewards : end.isAlly ? NoRewards_GoAlly : NoRewards_GoEnemy);
    sheetRewards->SetItems<RewardBlock>(std::move(rewards));
}

// Adds up equal rewards of several groups.
static void AddReward(std::vector<GUI_BattleInfoPopup3::Reward>& rewards, const GUI_BattleInfoPopup3::Reward& added) {
    // Two rewards are equal if they have the same content and are both kill bonuses or both not.
    // So 100 and 50 of one resource become a single entry of 150, while 20 of it as a kill bonus
    // stay apart. Whether a reward is big follows from its content, so the first entry's mark
    // holds for the sum.
    const auto same = std::ranges::find_if(rewards, [&](const GUI_BattleInfoPopup3::Reward& reward) {
        return reward.isKillBonus == added.isKillBonus && reward.id.ContentID() == added.id.ContentID();
    });
    if (same == rewards.end()) {
        rewards.push_back(added);
    } else {
        same->id.SetValue1(same->id.Value1() + added.id.Value1());
    }
}
std::vector<GUI_BattleInfoPopup3::Reward> GUI_BattleInfoPopup3::FindRewards(const End& end) const {
    using Type = COMMON_REWARDS_INFO::RewardType;
    if (end.id.Category() != EnumCategory::Monster) return {};
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(end.id.KIND()));
    // A monster without a row in the table shows no rewards, and neither does one that is the
    // target of a field work.
    if (!monster || Util::GetFieldWorkByTargetMonster(end.id, true)) return {};

    const auto& table = COMMON_REWARDS_INFO::Instance();
    // This list only marks rewards as big. Something that appears here but in neither of the two
    // groups below isn't shown.
    std::vector<ObjID> big = table.GetRewardByType(monster->Rewards, Type::COREBIG);
    std::vector<Reward> rewards;
    // The order of the types is the order on screen: kill bonuses come after the normal rewards.
    for (const Type type : {Type::CORE, Type::UI_KILLBONUS}) {
        for (const ObjID& id : table.GetRewardByType(monster->Rewards, type)) {
            const EnumCategory category = id.Category();
            const bool canShow = category == EnumCategory::Resource || category == EnumCategory::Item ||
                                 category == EnumCategory::Package;
            const bool isBig = std::ranges::find(big, id.ContentID(), &ObjID::ContentID) != big.end();
            if (canShow) AddReward(rewards, {id, isBig, type == Type::UI_KILLBONUS});
        }
    }
    return rewards;
}
void GUI_BattleInfoPopup3::RewardBlock::OnUpdatedBlock(const Reward& reward) {
    itemSlotWrapper->Show(reward.id);
    GUI_ItemSlot& slot = itemSlotWrapper->wrapper->SLOT();
    if (reward.id.Category() != EnumCategory::Resource) slot.SetCount(false);
    if (reward.isBig) slot.BindEffect("FX_UI_MAILSHOP_SLOT");
    // Switched off explicitly for other rewards, so a block that is filled again doesn't keep the
    // effect of a big one.
    slot.SetEffect(reward.isBig);
    if (reward.isKillBonus) slot.SetBuffText(true, Util::Text("COMMON_UI_EMPIREKILL_TITLE"));
}

// The starting places

int GUI_BattleInfoPopup3::CountHeroes(const ObjID& start) {
    using namespace EnumHeroUseStateFlag;
    // The mask mixes states of the hero with kinds of marches, which is why both checks are
    // requested below. One common bit is enough to rule a hero out, and a squad without a hero
    // doesn't count either.
    constexpr std::uint64_t kBusy = HeroState_Wounded | HeroState_Imprisoned | HeroState_Evacuate | FieldTaskKind_Move |
                                    FieldTaskKind_Resource | FieldTaskKind_SquadSupport;
    return static_cast<int>(std::ranges::count_if(User::SquadContainer().GetSquadsAt(start), [](const auto& squad) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad->MyObjID);
        return hero && !(Util::MakeUserHeroUseState(
                             {.HeroID = hero->MyObjID, .IsCheckHeroState = true, .IsCheckFieldTask = true})
                             .Flag &
                         kBusy);
    }));
}
std::vector<GUI_BattleInfoPopup3::Start> GUI_BattleInfoPopup3::FindStarts(const End& end) const {
    const auto* const march = std::get_if<FieldDeparture>(&m_param.departure.departure);
    std::vector<Start> starts;
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) {
        // A place can't be the start of a march to itself. It would also lie exactly in the middle
        // of the map, under the target.
        if (isle->Cell() == end.cell) continue;
        const auto outpost = std::dynamic_pointer_cast<const FODIsleOutpost>(isle);
        // For the base the cast gives null, so it never counts as being built.
        const bool isBuilding = outpost && (outpost->Status == EnumOutpostStatus::None ||
                                            outpost->Status == EnumOutpostStatus::Constructing);
        if (isBuilding && !(march && march->startsAtConstruction)) continue;
        const ObjID& id = isle->MyObjID;
        // The distance loses its fraction: an offset of 3 and 4 cells gives 5, one of 1 and 1
        // gives 1.
        starts.push_back(
            {.id = id,
             .name = Util::MakeFieldObjectUIData_GlobalFieldObject(id, InfoType::UI_NameTag).Name,
             .level = isle->Level,
             .cell = isle->Cell(),
             .distance = static_cast<std::int64_t>(std::hypot(isle->PosX - end.cell.x, isle->PosY - end.cell.y)),
             .heroes = CountHeroes(id)});
    }
    // ChooseStart relies on this order when it takes the first match as the nearest. Starts at the
    // same distance keep the order of MyIsles.
    std::ranges::stable_sort(starts, {}, &Start::distance);
    return starts;
}

// Chooses the place from which the radar found the target, else the nearest place with available heroes.
void GUI_BattleInfoPopup3::ChooseStart(const End& end) {
    // A choice that is still in the list stays, even if its last free hero has left meanwhile. The
    // rest runs for a new opening or when the chosen place has disappeared.
    if (std::ranges::find(m_starts, m_start, &Start::id) != m_starts.end()) return;
    // The last resort is the nearest place even without free heroes. Take starts at 3 with no
    // hero, at 5 with two and at 9 with one: the one at 9 is chosen if the radar searched from
    // there, else the one at 5. With no hero anywhere it is the one at 3.
    m_start = m_starts.empty() ? ObjID() : m_starts.front().id;
    const auto& found = User::RaderSearchContainer().popDataForBattleReady;
    // Without the test for an empty id, a new outpost could match a radar result that is empty
    // too.
    const bool isFound = !end.id.IsEmpty() && found.targetID == end.id;
    auto best = std::ranges::find_if(
        m_starts, [&](const Start& start) { return isFound && start.id == found.startID && start.heroes > 0; });
    if (best == m_starts.end()) {
        best = std::ranges::find_if(m_starts, [](const Start& start) { return start.heroes > 0; });
    }
    if (best != m_starts.end()) m_start = best->id;
}
void GUI_BattleInfoPopup3::ShowStarts(const End& end) {
    m_starts = FindStarts(end);
    std::vector<FieldCell> cells;
    for (const Start& start : m_starts) cells.push_back(start.cell);
    // PlaceOnMap returns the spots in the order of the cells, so spot i belongs to start i.
    // Sorting or filtering m_starts after this line would break that.
    m_spots = PlaceOnMap(end.cell, cells, {MiniMapUIMax, MiniMapIconMax});
    ChooseStart(end);
    for (std::size_t i = 0; i < kStarts; ++i) {
        // There are kStarts slots. Further starts get none, and because of the sorting those are
        // the farthest ones.
        listStartPosUI.objectAt(i).setActive(i < m_starts.size());
        if (i >= m_starts.size()) continue;
        const Start& start = m_starts[i];
        const MapStartPositionUI& slot = listStartPosUI[i];
        const bool isBase = start.id.Category() == EnumCategory::IsleUser;
        Show(slot.goIsleUserRoot, isBase);
        Show(slot.goOutpostRoot, !isBase);
        listStartPosUI.objectAt(i).localPosition = Vec3(m_spots[i].at, 0);
        // A crowded map makes PlaceOnMap shrink the icons, but they are never drawn below 0.9: a
        // scale of 0.7 becomes 0.9.
        listStartPosUI.objectAt(i).localScale = Vec3(std::max(m_spots[i].scale, 0.9f));
        slot.lblDistance->text = Util::MakeAmountString(start.distance, {.fullset = true}) + "km";
        slot.lblHeroCount->text = Util::MakeAmountString(start.heroes, {.fullset = true});
    }
    lblSubTitle->text =
        Util::Text(m_starts.size() > 1 ? "COMMON_SELECT_BASE_POPUP_TITLE" : "COMMON_SELECT_BASE_POPUP_TITLE_1");
    // Comes last because the tooltip is placed by the positions of the slots, which the loop has
    // just set.
    ShowChosen();
}
void GUI_BattleInfoPopup3::ShowChosen() {
    // If the id isn't found, this equals the size of the list. Then no slot is marked, and both
    // the line and the tooltip are hidden.
    const auto chosen = static_cast<std::size_t>(std::ranges::find(m_starts, m_start, &Start::id) - m_starts.begin());
    for (std::size_t i = 0; i < kStarts; ++i) Show(listStartPosUI[i].goSelect, i == chosen);
    const bool exists = chosen < m_starts.size();
    const Vec2 way = exists ? m_spots[chosen].at : Vec2(0);
    // The line gets the length and angle of the way from the middle to the start. A spot at 100,
    // 100 gives a width of 141 and a turn of 45 degrees.
    LineWidget->width = static_cast<int>(std::hypot(way.x, way.y));
    LineWidget->object().localRotation = fromEuler({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    Show(LineWidget, LineWidget->width != 0);
    // A chosen start beyond the last slot has no icon to point at, so its tooltip is hidden,
    // though its line is still drawn.
    Show(mapToolTipUI, chosen < kStarts && exists);
    if (exists) ShowToolTip(m_starts[chosen], chosen < kStarts ? &listStartPosUI[chosen] : nullptr);
}
// Puts the tooltip above the start, or below it when there is no room above, and keeps it within the map's sides.
void GUI_BattleInfoPopup3::ShowToolTip(const Start& start, const MapStartPositionUI* slot) {
    lblLevel->text = std::to_string(start.level);
    lblName->text = start.name;
    if (!slot) return;
    const Vec2 edge = MiniMapUIMax.value / 2.f;
    const auto placeAt = [&](const Bound<SceneObject>& node) {
        // The anchor belongs to the slot and the tooltip to another parent, so the position is
        // converted before it can serve as localPosition.
        return mapToolTipUI->parent()->toLocal(node->position());
    };
    Vec3 place = placeAt(slot->goToolTipPosTop);
    // On a map 520 high the edge lies at 260. A tooltip 100 high with its middle at 230 would
    // reach 280, so it goes below the start.
    if (place.y + static_cast<float>(wdgToolTip->height) / 2 > edge.y) place = placeAt(slot->goToolTipPosBottom);
    // On a map 900 wide, a tooltip of 300 may move 300 to either side. The lower limit of 0
    // matters when the tooltip is wider than the map: std::clamp needs bounds in the right order,
    // and the tooltip is then centred.
    const float side = std::max(edge.x - static_cast<float>(wdgToolTip->width) / 2, 0.f);
    mapToolTipUI->localPosition = Vec3(std::clamp(place.x, -side, side), place.y, 0);
}
void GUI_BattleInfoPopup3::OnClickStart(int start) {
    // The list is rebuilt while the popup is open, so the index is checked against its present
    // size.
    if (static_cast<std::size_t>(start) >= m_starts.size()) return;
    m_start = m_starts[static_cast<std::size_t>(start)].id;
    // Keeps FollowSquads from replacing this choice with an automatic one.
    m_isPlayersChoice = true;
    ShowChosen();
}

// Events

void GUI_BattleInfoPopup3::ShowEvent(const End& end) {
    const auto* const march = std::get_if<FieldDeparture>(&m_param.departure.departure);
    const auto* const rally = std::get_if<RallyDeparture>(&m_param.departure.departure);
    // Events are tested against what the rally attacks, while the map shows its meeting place.
    // Leading and joining a rally both count as one.
    const ObjID target = rally ? rally->targetID : end.id;
    const bool isRally = rally || (march && march->rally != EnumFieldTaskRally::Single);
    // Cleared first, so that no event of an earlier target remains. The first event in the list
    // that fits is shown and the others are ignored.
    m_event = {};
    for (const ObjID& event : MissionEventManager::Get_VisibleEventList(EnumEventCategory::Event_Item_Drop)) {
        if (!MissionEventManager::VerifyEventTarget(event, target.Category(), std::int64_t(target.KIND()), isRally)) {
            continue;
        }
        m_event = event;
        break;
    }
    Show(goGroupEvnet, !m_event.IsEmpty());
    Show(goGroupNoEvnet, m_event.IsEmpty());
    const auto schedule = MissionEventManager::Get_ScheduleObj(m_event);
    if (schedule && schedule->Properties) {
        const ScheduleObjProperty& properties = *schedule->Properties;
        lblEventDesc->text = Util::Text(properties.ScheduleTitle);
        if (!properties.Item.empty()) {
            const auto& item = properties.Item.front();
            Util::SpriteTo(sprEventItem, Util::GetItemSpriteName(ObjID::MakeContentID(item.Category, item.KIND)));
        }
    }
    // Fills in the time at once instead of leaving the old text until the next tick.
    ShowEventTime();
}
void GUI_BattleInfoPopup3::ShowEventTime() {
    // The timer runs as long as the popup does, also when no event fits the target.
    if (m_event.IsEmpty()) return;
    const auto schedule = MissionEventManager::Get_ScheduleObj(m_event);
    lblEventRemainTime->text = Util::TimeSpanToDigitalString(MissionEventManager::CalcRemainedTime(schedule.get()));
}
void GUI_BattleInfoPopup3::OnClickEvent() {
    // The schedule is looked up again on each click, since the event may have ended since it was
    // drawn. Without a schedule or a banner the click does nothing.
    const auto schedule = MissionEventManager::Get_ScheduleObj(m_event);
    if (!schedule || !schedule->Properties) return;
    const auto* const banner = PaymentManager::GetPurchaseBannerByBannerID(schedule->Properties->InGameBannerID);
    if (banner) Open<GUI_EventNoticePopup>({.banners = {*banner}, .isForced = true, .hasLink = false});
}

void GUI_BattleInfoPopup3::OnClickGo() {
    // Looked up anew, because the target may have vanished while the map stayed as it was. Only a
    // march on the field stops for this; a rally or a new outpost goes on.
    const End end = FindEnd();
    if (end.mustExist && !Field::FieldObjectContainer().GetData(end.id)) {
        ToastMessage::Show(Util::Text("E_FIELD_OBJECT_NOT_FOUND"));
        HistoryManager::Instance().ClearUIStack();
        return Close();
    }
    // The start is written into a copy, so m_param keeps the departure as it was given.
    GUI_SquadDepartureWindow::PARAM next = m_param.departure;
    SetStart(next.departure, m_start);
    Open<GUI_SquadDepartureWindow>(std::move(next));
    // The log gets a category only for a march with a target. A new outpost is logged as kind 1.
    Util::SendFunnelLog(
        ObjID(end.mustExist ? end.id.Category() : EnumCategory::NoneCategory, end.id.IsEmpty() ? 1 : end.id.KIND(), 4));
    Close();
}

static const Named<GUI_BattleInfoPopup3> s_named;

}  // namespace game
