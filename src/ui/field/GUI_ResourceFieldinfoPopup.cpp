/*
 * Shows a resource isle or a guild building on the field, with its amount and the marches
 * gathering there, and lets the player gather, attack or call his march home. Renew fetches the
 * object again, schedules a redraw and, if the player or an ally holds the place, asks the server
 * about the gatherers; OnPlayers stores them in m_players and redraws. FindGatherers has to run
 * before Look, which tells the holder from m_mine and m_hasAlly. PassTime updates times and
 * progress each second between redraws.
 */
#include "ui/field/GUI_ResourceFieldinfoPopup.h"

#include <algorithm>

#include "core/content/Conversions.h"
#include "core/content/GuildBuildingKind.h"
#include "core/time/TimeCheck.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "engine/Named.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "requests/Field.h"
#include "ui/field/ConfirmAttack.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/OpenDeparture.h"

namespace game {

void GUI_ResourceFieldinfoPopup::OpenFor(const ObjID& place) {
    const EnumCategory category = place.Category();
    // Places of other categories are ignored, and no popup opens for them.
    if (category != EnumCategory::IsleResource && category != EnumCategory::GuildBuilding) return;
    // The id is captured by value, because the callback may run after the caller's reference has
    // ended. The popup opens only if the object was found.
    Field::FieldObjectContainer().CallFieldObjectDetail(place, [place](const FieldObjectContainer::Object& object) {
        if (object) Open<GUI_ResourceFieldinfoPopup>({.place = place});
    });
}

void GUI_ResourceFieldinfoPopup::OnBuilt() {
    using Me = GUI_ResourceFieldinfoPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    ReceiveGameEvent(&Me::OnObjects);
    ReceiveGameEvent(&Me::OnMarches);
    ReceivePacket(&Me::OnPlayers);
    BindControlEvent(btn_attack, &Me::OnClickAttack);
    BindControlEvent(btn_collect, &Me::Depart);
    BindControlEvent(btn_comebackhome, &Me::OnClickHome);
    BindControlEvent(btn_amountToolTip, &Me::OnClickAmount);
    BindHelp(btn_help, CLIENT_HELP_POPUP_INFO::KIND_ISLE_RESOURCE_INFO);
    BindSheetEvent(sheetUser, eSheetEvent::ItemNotify, &Me::OnClickTroops);
    Every(1s, &Me::PassTime);
}
void GUI_ResourceFieldinfoPopup::Begin() {
    // Players known from a place shown earlier must not appear under this one, so they are dropped
    // before the new data is asked for.
    m_players.clear();
    Renew();
}
void GUI_ResourceFieldinfoPopup::OnClosed(bool) {
    // The tooltip opened by OnClickAmount would otherwise outlast the popup.
    Util::CloseToolTip();
}

// State of the place

bool GUI_ResourceFieldinfoPopup::Place::IsGold() const {
    return resource.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Gold);
}
void GUI_ResourceFieldinfoPopup::FindGatherers() {
    m_gatherers = Field::FieldTaskContainer().GetDataByTargetID(m_param.place, EnumFieldTaskKind::Move,
                                                                EnumFieldTaskState::CollectResource);
    // Guild marches come first (0), those of others next (1) and the player's own last (2), so
    // looking at the two ends of the list is enough below. One own march, one stranger's and one
    // guild member's end up as guild member, stranger, own.
    std::ranges::stable_sort(m_gatherers, {}, [](const auto& march) {
        return Util::IsGuildFieldTask(*march) ? 0 : Util::IsMyFieldTask(*march) ? 2 : 1;
    });
    // Null means that the player has no march gathering here. The three buttons and OnClickHome go
    // by this.
    m_mine = !m_gatherers.empty() && Util::IsMyFieldTask(*m_gatherers.back()) ? m_gatherers.back() : nullptr;
    m_hasAlly = !m_gatherers.empty() && Util::IsGuildFieldTask(*m_gatherers.front());
}
GUI_ResourceFieldinfoPopup::Place GUI_ResourceFieldinfoPopup::Look() const {
    Place place;
    const auto object = Field::FieldObjectContainer().GetData(m_param.place);
    // A place that is gone gives the defaults of Place, so callers needn't check for it.
    if (!object) return place;
    place.level = object->Level;
    const auto kind = static_cast<std::int64_t>(m_param.place.KIND());
    // The player's own march outweighs an ally's. ByEnemy is also the result when nobody gathers
    // at all, so the branches below use this value only once they know that the place is occupied.
    const Held byPlayers = m_mine ? Held::ByMe : m_hasAlly ? Held::ByAlly : Held::ByEnemy;
    if (const auto resource = std::dynamic_pointer_cast<const FODIsleResource>(object)) {
        if (const auto* const row = COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, object->Level)) {
            place.name = Util::Text(row->Name);
            place.mostUsers = row->LimitUser;
            place.mostAmount = row->LimitQuantity;
            if (!row->Resource.empty()) place.resource = row->Resource.back();
        }
        place.whole = resource->FieldResourceAmount;
        // The amount is what is left: 1000 in all with 300 collected gives 700.
        place.amount = place.whole - resource->FieldResourceCollected;
        // A status other than the two tested here leaves held at its default.
        if (resource->Status == EnumIsleResourceState::StatusMonsterInhabit) place.held = Held::ByMonster;
        if (resource->Status == EnumIsleResourceState::StatusUser) {  // anybody may gather at a gold mine
            const bool isShared = byPlayers == Held::ByEnemy && Util::IsGoldMine(m_param.place);
            place.held = isShared ? Held::ByAlly : byPlayers;
        }
    } else if (const auto building = std::dynamic_pointer_cast<const FODGuildBuilding>(object)) {
        const auto& buildings = COMMON_GUILD_BUILDING_INFO::Instance();
        // The name comes from the default row of the kind and the limit of users from a constant,
        // so neither depends on the level. The resource and its limit come from the row of the
        // level.
        if (const auto* const row = buildings.GetDEFAULT(kind)) {
            place.name = Util::Text(row->Name);
            place.mostUsers = COMMON_CONST_INFO::GUILD_MINE_MEMBER_MAX;
        }
        if (const auto* const row = buildings.GetTABLE(kind, object->Level)) {
            for (const ObjID& property : row->Properties) {
                // The resource isn't named in the row directly. It is derived from the property
                // with this buff category, whose kind is read as a category and converted to a
                // resource point. Without such a property, resource and mostAmount keep their
                // defaults; with several, the last one counts.
                if (property.Category<EnumBuffCategory>() != EnumBuffCategory::MaxVolumeIsleResource) continue;
                const auto resource = Util::ConvertToResourcePoint(static_cast<EnumCategory>(property.KIND()));
                place.resource = ObjID(EnumCategory::Resource, resource, property.GetValue());
                place.mostAmount = row->LimitQuantity;
            }
        }
        place.whole = building->FieldResourceAmount;
        place.amount = place.whole - building->FieldResourceCollected;
        if (!m_gatherers.empty()) place.held = byPlayers;
    }
    return place;
}

// Display

static std::string_view IconOf(const ObjID& resource) {
    static constexpr std::string_view kIcons[] = {"SPR_REQUIERMENT_PICTO_FOOD", "SPR_REQUIERMENT_PICTO_OIL",
                                                  "SPR_REQUIERMENT_PICTO_IRON", "SPR_REQUIERMENT_PICTO_DOLLAR",
                                                  "SPR_REQUIERMENT_PICTO_GOLD"};
    // Kinds count from 1 and the icons from 0: kind 1 takes the first icon and kind 5 the last.
    // Kind 0, kind 6 or another category gives an empty key, and ShowAll then hides the icon.
    const std::uint64_t kind = resource.KIND();
    return resource.Category() == EnumCategory::Resource && 1 <= kind && kind <= std::size(kIcons) ? kIcons[kind - 1]
                                                                                                   : "";
}
void GUI_ResourceFieldinfoPopup::ShowAll() {
    if (!Field::FieldObjectContainer().GetData(m_param.place)) return Close();  // the place is used up
    FindGatherers();
    const Place place = Look();
    lbl_resourceName->text = Util::MakeLabelColorBBCodeText(place.name, FONT_COLOR::WHITE_1);
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, place.level);
    Show(spr_LeftResourceIcon, !IconOf(place.resource).empty());
    Util::SpriteTo(spr_LeftResourceIcon, IconOf(place.resource));

    lbl_LeftAmountState->text =
        Util::TextFormat("COMMON_UI_RESOURCE_STATUS", Util::GetIsleResourceAmountStateText(place.whole, place.amount));
    // Shows the smaller of the limit and what is left: a limit of 500 with 300 left gives 300. For
    // gold the label isn't written here, only by PassTime while a time is running.
    if (!place.IsGold()) lbl_AssetCount->text = Util::WholeAmount(std::min(place.mostAmount, place.amount));
    // A free place is neither hidden nor ours: its number of users is shown, it can be gathered
    // at, and it lists no rows.
    const bool isHidden = place.held == Held::ByMonster || place.held == Held::ByEnemy;
    const bool isOurs = place.held == Held::ByAlly || place.held == Held::ByMe;
    lbl_UserCount->text = isHidden ? "?" : std::to_string(m_gatherers.size()) + "/" + std::to_string(place.mostUsers);
    lbl_LeftExplain->text = place.IsGold()                  ? Util::Text("FIELD_UI_RESOURCE_STATE_DESC_4")
                            : place.held == Held::ByMonster ? Util::Text("FIELD_UI_RESOURCE_STATE_DESC_1")
                            : place.held == Held::ByEnemy
                                ? Util::Text("FIELD_UI_RESOURCE_STATE_DESC_2")
                                : Util::TextFormat("FIELD_UI_RESOURCE_STATE_DESC_3", place.mostUsers);
    Show(goGroupState, !isOurs);
    // Exactly one of the three buttons is shown. An own march here leaves only the way home;
    // without one, isHidden decides between attacking and gathering.
    Show(btn_collect, !m_mine && !isHidden);
    Show(btn_attack, !m_mine && isHidden);
    Show(btn_comebackhome, m_mine != nullptr);

    std::vector<Gatherer> rows;
    // The rows wait until the server has told about players. After that, a march whose owner isn't
    // among them still gets a row, with an empty FieldPoint.
    if (isOurs && !m_players.empty()) {
        for (const auto& march : m_gatherers) {
            const auto player = m_players.find(march->OwnerID);
            rows.push_back({march, player == m_players.end() ? FieldPoint() : player->second});
        }
    }
    sheetUser->ShowItems<Block>(std::move(rows), [](const Gatherer& row) { return row.march->MyObjID; });
    // Comes last, because it may replace the text of lbl_AssetCount written above with the time
    // left.
    PassTime();
}
void GUI_ResourceFieldinfoPopup::PassTime() {
    // The rows' progress follows the clock, so they are drawn again even when no data has changed.
    sheetUser->UpdateItemsInViewport();
    const auto resource = Field::FieldObjectContainer().GetData<FODIsleResource>(m_param.place);
    const bool isRunning =
        resource && resource->TaskEndTime > 0 && Util::GetRemainedTime(resource->TaskEndTime) > TimeSpan();
    Show(lbl_TimeLeft, isRunning);
    if (!isRunning) return;
    const std::string left = Util::GameTimeSpanToDigitalString(resource->TaskEndTime);
    lbl_TimeLeft->text = Util::Text("MISSION_TIME_LIMIT") + ": " + left;
    const Place place = Look();
    // One label serves two uses while the time runs: a free place shows the amount to be had, an
    // occupied one the time left.
    lbl_AssetCount->text =
        place.held == Held::Free ? Util::WholeAmount(std::min(place.mostAmount, place.amount)) : left;
}

void GUI_ResourceFieldinfoPopup::Block::OnUpdatedBlock(const Gatherer& gatherer) {
    const FieldTaskObj& march = *gatherer.march;
    const FieldPoint& who = gatherer.player;
    player.Show({.portrait = who.ImageID,
                 .rank = who.CommanderRank,
                 .guildNick = who.GuildName.empty() ? "" : std::string_view(who.GuildNick),
                 .name = who.Name});
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, who.Level);
    lbl_number->text = std::to_string(march.AttkSquads.size());
    lbl_CollectTitle->text = Util::Text("FIELD_UI_RESOURCE_INFO_GATHERVOLUME");
    lbl_CollectSpeedTitle->text = Util::Text("FIELD_UI_RESOURCE_INFO_GATHERSPEED");

    const std::int64_t whole = march.ResourceInfo.ResourceAmount;
    if (!march.ResourceInfo.IsEmpty()) {
        lbl_time->text = Util::GameTimeSpanToDigitalString(march.EndTime);
        const auto left = static_cast<double>(Util::GetRemainedTime(march.EndTime).count());
        // With a duration of 600000 and 150000 left, the part is 1 - 0.25 = 0.75. A march without
        // a duration counts as done. The clamp below covers an end time already past and a time
        // left that exceeds the duration.
        const double part = march.Duration() > 0 ? 1 - left / static_cast<double>(march.Duration()) : 1;
        progress_time->value = static_cast<float>(std::clamp(part, 0., 1.));
    } else {
        lbl_time->text = "";
        progress_time->value = 0;
    }
    // An estimate from the time passed, not a figure from the server: 0.75 of 8000 gives 6000.
    const auto gathered = static_cast<std::int64_t>(progress_time->value * static_cast<float>(whole));
    lbl_CollectAmount->text = Util::WholeAmount(gathered) + "/" + Util::WholeAmount(whole);
    // The duration is in milliseconds: 600000 makes 600 seconds, and 8000 / 600 * 60 gives 800 a
    // minute. Less than a full second rounds down to 0, and the speed is then shown as 0 instead
    // of dividing by it.
    const std::int64_t seconds = march.Duration() / 1000;
    const double perMinute = seconds > 0 ? static_cast<double>(whole) / static_cast<double>(seconds) * 60 : 0;
    lbl_CollectSpeed->text = Util::TextFormat("COMMON_UI_RESOURCE_GATHER_SPEED", *Format("{0:#,0.#}", perMinute));
}

// Updates

// The popup doesn't list enemies, so the server isn't asked about them.
void GUI_ResourceFieldinfoPopup::Renew() {
    const auto renew = [this](const FieldObjectContainer::Object& object) {
        // The answer may come after the popup was closed, and then nothing is drawn or asked for.
        if (!IsOpening() && !IsOpened()) return;
        // Scheduled before the object is tested, so that a place that has vanished still leads to
        // ShowAll, which closes the popup.
        DrawSoon();
        // Look in the next line relies on the marches being up to date.
        FindGatherers();
        const Held held = Look().held;
        if (!object || (held != Held::ByAlly && held != Held::ByMe)) return;
        FieldPoint place;
        place.GameObjID = m_param.place;
        place.PosX = object->PosX;
        place.PosY = object->PosY;
        SendHandle::SendGS_FIELD_OBJECT_DATA_REQ({place});
    };
    Field::FieldObjectContainer().CallFieldObjectDetail(m_param.place, {*this, renew});
}
void GUI_ResourceFieldinfoPopup::OnObjects(const DATA_BASE_INFO_FIELD_OBJECT& changed) {
    if (changed.foDataChanged.contains(m_param.place)) Renew();
}
void GUI_ResourceFieldinfoPopup::OnMarches(const DATA_BASE_INFO_FIELDTASK& changed) {
    const auto isAbout = [&](const auto& march) { return changed.dicChanged.contains(march->MyObjID); };
    // Checked before and after the update, because marches that leave drop out of the list.
    const bool hadOne = std::ranges::any_of(m_gatherers, isAbout);
    FindGatherers();
    if (hadOne || std::ranges::any_of(m_gatherers, isAbout)) Renew();
}
void GUI_ResourceFieldinfoPopup::OnPlayers(const proto::GS_FIELD_OBJECT_DATA_ACK& answer) {
    // An empty answer keeps the players known so far.
    if (answer.FieldPointData().empty()) return;
    // The list is replaced as a whole, so players who have left don't linger. If a player comes
    // twice in the answer, the later record counts.
    m_players.clear();
    for (const auto& record : answer.FieldPointData()) {
        FieldPoint player;
        player.SetData(record);
        m_players[player.GameObjID] = player;
    }
    ShowAll();
}

// Buttons

void GUI_ResourceFieldinfoPopup::OnClickAttack() {
    // Depart isn't called here but handed to ConfirmAttack as the step that follows it.
    run(ConfirmAttack(m_param.place, {.ally = true, .beginner = true}, [this] { Depart(); }));
}
void GUI_ResourceFieldinfoPopup::Depart() {
    // The place may have vanished since the button was drawn or while the attack was being
    // confirmed. The popup then stays as it is and no departure opens.
    if (!Field::FieldObjectContainer().GetData(m_param.place)) return;
    Close();
    OpenDeparture(FieldDeparture{.targetID = m_param.place, .kind = EnumFieldTaskKind::Move});
}
void GUI_ResourceFieldinfoPopup::OnClickHome() {
    // Closes only if there is a march to call back and the send call returns true; otherwise the
    // popup stays open.
    if (m_mine && SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(m_mine->MyObjID)) Close();
}
void GUI_ResourceFieldinfoPopup::OnClickAmount() {
    const Place place = Look();
    // A gold place gets infinity signs instead of figures, in keeping with ShowAll, which writes
    // no amount for it either.
    const std::string amount =
        place.IsGold() ? "∞ / ∞" : std::to_string(place.amount) + " / " + std::to_string(place.whole);
    Util::OpenToolTip(Util::Text("COMMON_UI_RESOURCE_STATUS_TIP"), amount,
                      {.position = Vec2(btn_amountToolTip->object().position()),
                       .positionOffset = {15, 26},
                       .direction = Util::TIP_DIRECTION::LEFT,
                       .directionForce = true,
                       .openTime = 5});
}
void GUI_ResourceFieldinfoPopup::OnClickTroops(Gatherer& gatherer) {
    SendHandle::SendGS_FIELD_TASK_INFO_REQ(gatherer.march->MyObjID);
}

static const Named<GUI_ResourceFieldinfoPopup> s_named;

}  // namespace game
