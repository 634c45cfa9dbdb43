/*
 * Asks for the city sieges of an invasion round and turns the answer into two sheets of rows, one
 * per server, with a count of won cities for each side. Live and history answers have separate
 * handlers, which drop the kind that m_param.isHistory rules out and otherwise meet in ShowSieges.
 * One timer repeats the live request while the timed city is under siege; another updates the
 * remaining time and closes a live popup once the round has no such sieges. Both depend on
 * m_timedCity, which Begin clears and ShowTime fills.
 */
#include "ui/battles/GUI_ServerCityPopup.h"

#include <algorithm>
#include <cmath>

#include "core/FieldMove.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/INFO_INVASION.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"

namespace game {

static const ServerInvasionManager& Invasion() {
    return ServerInvasionManager::Instance();
}
static const COMMON_SIEGE_INFO::tagINVASIONSIEGEWAR* RowOfRound(int round) {
    return COMMON_SIEGE_INFO::Instance().GetINVASIONSIEGEWAR(round);
}
static const COMMON_SIEGE_INFO::tagTABLE* RowOfCity(std::int64_t kind) {
    return COMMON_SIEGE_INFO::Instance().GetTABLE(kind);
}
// A round below 1 isn't looked up, and a round without a row counts as having no sieges.
static bool HasSieges() {  // in this round, or in the one that has just ended
    const int round = Invasion().GetRound_InvasionSiegeWarPopup();
    const auto* const row = round > 0 ? RowOfRound(round) : nullptr;
    return row && row->InvasionSiegeWarPopup;
}
// The round whose sieges have begun or are over; null before the first, and between two rounds.
static const COMMON_SIEGE_INFO::tagINVASIONSIEGEWAR* BegunSieges() {
    const auto& season = Invasion().SeasonInfo;
    if (!season) return nullptr;
    // Below Run the round before counts: nRound 3 gives 2, while nRound 1 gives 0 and so null.
    const int round = season->eStatus < EnumServerInvasionStatus::Run ? season->nRound - 1 : season->nRound;
    const auto* const row = round > 0 ? RowOfRound(round) : nullptr;
    // The sum is in seconds and the check takes milliseconds: startTime 5000 and Delay 600 give
    // 5,600,000. While that moment lies ahead, the result is null.
    return row && !RealTimer::IsFutureTime((season->startTime + row->Delay) * 1000) ? row : nullptr;
}

bool GUI_ServerCityPopup::OpenUI() {
    return HasSieges() && Open<GUI_ServerCityPopup>({.isHistory = !Invasion().InProgressInvasion()});
}

void GUI_ServerCityPopup::OnBuilt() {
    using Me = GUI_ServerCityPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForSieges);
    BindHelp(btn_Guide, CLIENT_HELP_POPUP_INFO::KIND_INVASION_SIEGEWAR);
    for (const auto* const server : {&*ownServer, &*otherServer}) {
        BindSheetEvent(server->sheet_SiegeWar, eSheetEvent::ItemNotify, &Me::OnClickCity);
    }
    ReceivePacket(&Me::OnTold);
    ReceivePacket(&Me::OnHistory);
    const std::chrono::milliseconds pause(COMMON_SIEGE_INFO::REQUEST_SI_SEIZE_SITUATION_REFRESH_INTERVAL);
    // The floor of one second keeps a zero or tiny table value from flooding the server: 200 ms
    // becomes 1000, while 5000 stays.
    Every(std::max<std::chrono::milliseconds>(pause, 1s), &Me::AskAgain);
    Every(1s, &Me::PassTime);
}
void GUI_ServerCityPopup::Begin() {
    // ShowTime looks for a city only while this id is empty, so an id left from before would keep
    // it on the old city.
    m_timedCity = {};
    m_wasOn = false;
    for (const auto& [server, side] : {std::pair(&*ownServer, Invasion().Own()), {&*otherServer, Invasion().Other()}}) {
        server->sheet_SiegeWar->ClearAllItems();
        server->lbl_Server->text = "#" + std::to_string(side.server);
        server->lbl_SeizeCnt->text = "0";
    }
    ShowTime();
}

// History needs a season or a mail id. With neither, or with no invasion in progress in live mode,
// nothing is sent and the sheets stay as they are.
void GUI_ServerCityPopup::AskForSieges() {
    if (!m_param.isHistory) {
        if (!Invasion().InProgressInvasion()) return;
        AskOnce<proto::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK>(SendHandle::SendGS_FIELD_INVASION_SIEGEWAR_INFO_REQ);
    } else if (Invasion().SeasonInfo || m_param.mailID > 0) {
        AskOnce<proto::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK>(SendHandle::SendGS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ,
                                                                m_param.mailID);
    }
}
void GUI_ServerCityPopup::AskAgain() {  // during a siege, and once after it for the winner
    const auto city = Util::FindCity(m_timedCity);
    const bool isOn = !m_param.isHistory && city && city->IsDuringSiegeWar();
    // The exchange stands first so that || can't skip it. If the siege is off, on, on, off, off
    // over five ticks, requests go out on the second, third and fourth.
    if (std::exchange(m_wasOn, isOn) || isOn) AskForSieges();
}
void GUI_ServerCityPopup::PassTime() {
    if (m_param.isHistory) return;
    if (!HasSieges()) return Close();
    ShowTime();
}
void GUI_ServerCityPopup::ShowTime() {
    // Once found, the city is kept after its siege ends; the label then gets an empty text instead
    // of moving on to another city.
    if (m_timedCity.IsEmpty() && !m_param.isHistory) m_timedCity = Util::GetFirstRunCity();
    const auto city = Util::FindCity(m_timedCity);
    const bool isOn = city && city->IsDuringSiegeWar();
    ShowText(lbl_RemainTime, !isOn ? ""
                                   : Util::TimeSpanToDigitalString(Util::GetSiegeWarRemainGameTime(*city),
                                                                   {.absolutely = true, .showHours = true}));
}

// In the answer, "home" is the server where the player is now.
void GUI_ServerCityPopup::OnTold(const proto::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK& answer) {
    if (m_param.isHistory) return;
    const bool isAway = RuntimeData::IsInAwayServer();
    // A player of server 1 who is visiting server 2 gets server 2's list as home, so the lists
    // change places to keep the player's own server first.
    ShowSieges(isAway ? answer.AwaySeigeWar() : answer.HomeSeigeWar(),
               isAway ? answer.HomeSeigeWar() : answer.AwaySeigeWar(), Invasion().Own().server,
               Invasion().Other().server);
}
void GUI_ServerCityPopup::OnHistory(const proto::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK& answer) {
    if (!m_param.isHistory) return;
    const Sieges own = answer.HomeSeigeWar(), other = answer.AwaySeigeWar();  // whichever server the player is on now
    // The numbers come from the first siege of each list, and an empty list gives 0, shown as
    // "#0".
    const auto serverOf = [](const Sieges& sieges) { return sieges.empty() ? 0 : (*sieges.begin()).SeizeServerID(); };
    ShowSieges(own, other, serverOf(own), serverOf(other));
}
void GUI_ServerCityPopup::ShowSieges(const Sieges& own, const Sieges& other, int ownID, int otherID) {
    const auto* const begun = BegunSieges();
    // Worked out once for the round, so all rows share the same value.
    const bool isFought = !m_param.isHistory && begun && !Util::GetFirstRunCity(begun->OpenCityKIND).IsEmpty();
    int ownWins = 0, otherWins = 0;
    const auto show = [&](const Server& server, const Sieges& sieges, int id) {
        server.lbl_Server->text = "#" + std::to_string(id);
        std::vector<ItemData> rows;
        for (const auto& siege : sieges) {
            ItemData row{.kind = siege.CityKIND(),
                         .server = siege.SeizeServerID(),
                         .own = siege.HomeServerPoint(),
                         .other = siege.AwayServerPoint(),
                         .isFought = isFought};
            if (RuntimeData::IsInAwayServer()) std::swap(row.own, row.other);
            // At 0 to 0 a city counts for nobody; without this test the tie rule below would give
            // it to its own server.
            const bool hasPoints = row.own > 0 || row.other > 0;
            // With equal points the city stays with its server.
            const bool isOwn = row.own > row.other || (row.own == row.other && row.server == ownID);
            // Counting doesn't wait for the end of a siege, so during the fight the totals show
            // who leads. The winner of a row does wait for isOver.
            ownWins += hasPoints && isOwn;
            otherWins += hasPoints && !isOwn;
            const bool isOver = m_param.isHistory || (begun && siege.IsSiegeWarEnd());
            if (isOver && hasPoints) row.winner = isOwn ? ownID : otherID;
            row.isWon = row.winner > 0 && isOwn;
            rows.push_back(row);
        }
        // Server and kind identify a row. Points and winner stay out of the key because they
        // change from one answer to the next.
        server.sheet_SiegeWar->ShowItems<Block>(std::move(rows),
                                                [](const ItemData& row) { return std::pair(row.server, row.kind); });
    };
    show(*ownServer, own, ownID);
    show(*otherServer, other, otherID);
    // Written after both lists, as either list can add to either total: an enemy city where the
    // player's server leads counts for ownWins.
    ownServer->lbl_SeizeCnt->text = std::to_string(ownWins);
    otherServer->lbl_SeizeCnt->text = std::to_string(otherWins);
}

void GUI_ServerCityPopup::Block::OnInitialized() {
    NotifyOnClick(btn_CityName);
    // The sprite sits at one end of the bar, so its distance from the middle is half the length: x
    // = -150 gives 300, and so does 150.
    points.length = std::abs(2 * go_ProgressSprite->localPosition.x);
}
void GUI_ServerCityPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const auto* const row = RowOfCity(item.kind);
    if (!row) return;
    lbl_CityName->text = Util::Text(row->NameKey);
    Util::SpriteTo(spr_CityImage, row->PortraitSpriteKey);
    // OnClickCity makes the same comparison, so a click on a row without this line does nothing.
    go_NameLine->setActive(item.server == RuntimeData::CurrServerID());
    lbl_HomeServerScore->text = *Format("{0:n0}", item.own);
    lbl_AwayServerScore->text = *Format("{0:n0}", item.other);

    points.Finish();
    // The front is reset from isFought only for a changed item; otherwise it stays as it was, and
    // the points go straight to Show.
    if (ChangedItem()) {
        points.Begin();
        points.front->setActive(item.isFought);
    }
    // Show takes unsigned numbers, and a plain cast would turn -1 into 18446744073709551615.
    const auto pointsOf = [](std::int64_t score) {
        return static_cast<std::uint64_t>(std::max<std::int64_t>(score, 0));
    };
    if (points.Show(pointsOf(item.own), pointsOf(item.other))) points.front->setActive(true);

    const FONT_COLOR color = item.isWon ? FONT_COLOR::SKYBLUE_2 : FONT_COLOR::RED_1;
    // Without a winner the label below gets "#0", but it lies under this object, which is then
    // switched off.
    go_OccupationServer->setActive(item.winner > 0);
    go_OccupationEffectRoot->setActive(item.isWon);
    lbl_OccupationServer->text = "#" + std::to_string(item.winner);
    Util::LabelColorTo(lbl_OccupationServer, color);
    Util::LabelColorTo(spr_Occupation, color);
}
void GUI_ServerCityPopup::OnClickCity(ItemData& item) {
    const auto city = item.server == RuntimeData::CurrServerID()
                          ? Util::GetFODCityByKIND(static_cast<std::uint64_t>(item.kind))
                          : nullptr;
    if (!city) return;
    Close();
    Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID});
}

static const Named<GUI_ServerCityPopup> s_named;

}  // namespace game
