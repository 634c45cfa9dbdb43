/*
 * Lets the player mark cities to reserve for a siege, or reserved ones to give up, and sends the
 * marked ones to the server together. m_chosen holds them and m_cancels tells which of the two is
 * meant. State boils the reservation period, the player's rights and the choice down to one value,
 * on which the buttons and the click handlers depend. ShowAll runs every second and on new
 * reservation data; it first drops what no longer fits the choice, then draws the list and the
 * buttons from the rest.
 */
#include "ui/field/GUI_CityRequestWindow.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/NewMarkContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "requests/Player.h"
#include "ui/field/CityUI.h"
#include "ui/field/GUI_RankCityPopup.h"
#include "ui/guild/GUI_GuildLogWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

static const GuildSiegeWarReservationContainer& Reservations() {
    return MyGuild::GuildSiegeWarReservationContainer();
}

// When reservations open, by the calendar: the first two entries of the row's Week are the first and the last day of a
// period.

static std::optional<DateTime> NextPeriod(DateTime from, DateTime lastEnd) {
    const auto* const row = COMMON_SIEGE_INFO::Instance().GetSIEGEWARSCHEDULE(1);
    // Two Week entries and one Time are read below, so a shorter row gives an empty result. An
    // empty optional sorts before any time, which settles the callers' comparisons.
    if (!row || row->Week.size() < 2 || row->Time.empty()) return {};
    const SiegeSchedule schedule{
        row->DelayDay, row->WeekCycle, row->WeekCycleDelay, {row->Week[0].Start, row->Week[1].Start}, row->Time[0]};
    return Util::CalcNextStartRealTime_BySchedule(from, schedule, lastEnd);
}
static std::optional<DateTime> FirstPeriod() {
    const auto* const row = COMMON_SIEGE_INFO::Instance().GetSIEGEWARSCHEDULE(1);
    if (!row) return {};
    const DateTime serverBegan = Util::ConvertUTCSecondsToDateTime(User::Instance().ServerCreateTime);
    return NextPeriod(serverBegan + std::chrono::days(row->DelayDay), DateTime());
}

static bool IsToBeReserved(const FODCity& city) {
    constexpr int kAlwaysShown = 1;
    const auto& table = COMMON_SIEGE_INFO::Instance();
    const auto* const row = table.GetTABLE(static_cast<std::int64_t>(city.MyObjID.KIND()));
    const auto* const grade = row ? table.GetCITYGRADE(row->Grade) : nullptr;
    if (!grade || !grade->ReserveStatus) return false;
    // Grade 1 and below skip the test of dates: these cities are listed however far off their
    // first siege is.
    if (row->Grade <= kAlwaysShown) return true;
    // While a period is open, the following one is worked out from the schedule and the open
    // period's end; otherwise the container gives the start of the next.
    const std::optional<DateTime> nextReservations =
        GuildManager::IsCanSiegeWarReservation()
            ? NextPeriod(RealTimer::UtcNow(), Reservations().GetReservationEndRealTime())
            : Reservations().GetNextReservationStartRealTime();
    // A higher grade is listed once its first siege comes before that start. With the next period
    // on day 14, a first siege on day 10 is listed and one on day 20 isn't. An empty optional on
    // the right makes this false.
    return Util::GetFirstSiegeWarStartRealTime(city.MyObjID) < nextReservations;
}
static bool IsAfterNextReservations(const FODCity& city) {
    const DateTime next = Reservations().GetNextReservationStartRealTime();
    // The first test is false while the very first period is still to come. After that, with the
    // next period on day 14, a siege on day 16 counts as later and one on day 12 doesn't.
    return next > FirstPeriod() && Util::GetNextSiegeWarRealTime(city.MyObjID) > next;
}

// The window

std::string GUI_CityRequestWindow::MainTitle() const {
    return Util::Text("COMMON_UI_SIEGEWAR_TITLE");
}
void GUI_CityRequestWindow::OnBuilt() {
    using Me = GUI_CityRequestWindow;
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVATION, ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVE_SCHEDULE});
    BindControlEvent(btn_Rank, &Me::OnClickRank);
    BindControlEvent(btn_Log, &Me::OnClickLog);
    BindControlEvent(btn_OwnCity, &Me::OnClickOwnCities);
    BindControlEvent(btn_CityList, &Me::OnClickAllCities);
    BindControlEvent(btn_Request, &Me::OnClickRequest);
    BindControlEvent(btn_Cancel, &Me::OnClickCancel);
    BindSheetEvent(sheetCity, eSheetEvent::ItemClicked, &Me::OnChoose);
    BindSheetEvent(sheetCity, eSheetEvent::ItemNotify, &Me::OnClickPlace);
    Every(1s, &Me::ShowAll);
}
void GUI_CityRequestWindow::OnOpened(const Param& param) {
    // m_cancels needs no reset: it is read only while something is chosen, and the first choice
    // sets it.
    m_chosen.clear();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .baseParam = param,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_CITY_INFO});
    const auto mark = User::NewMarkContainer().GetData(EnumNewMark::SiegeWarReservation, 0, 0);
    if (mark) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark->MyObjID);
}

GUI_CityRequestWindow::Reservation GUI_CityRequestWindow::State() const {
    // The order of the tests ranks the answers: a closed period comes before missing rights, and
    // missing rights before the choice. The last line is reached only with at least one chosen
    // city, so no empty request is sent.
    if (!GuildManager::IsCanSiegeWarReservation()) return Reservation::Closed;
    if (GuildManager::CanReserveSiegeWarCity() != GuildManager::FailedReason::NONE) return Reservation::NotAllowed;
    if (m_chosen.empty()) return Reservation::Nothing;
    return m_cancels ? Reservation::CanCancel : Reservation::CanRequest;
}

void GUI_CityRequestWindow::ShowAll() {
    // Drops cities that another member has reserved or cancelled meanwhile.
    std::erase_if(m_chosen, [this](const ObjID& city) {
        // Everything chosen must have the reserved state that m_cancels names. When requesting
        // (false), a city that is now reserved goes; when cancelling (true), one that no longer is
        // goes.
        return Reservations().IsRevervationComplete(city.ContentID()) != m_cancels;
    });
    const bool isOpen = GuildManager::IsCanSiegeWarReservation();
    if (!isOpen) m_chosen.clear();
    lbl_RemainTime->text = Util::Text(isOpen ? "GUILD_UI_SIEGEWAR_APPLYTIME" : "GUILD_UI_SIEGEWAR_WAITING");
    mUi_FlipClock->Update(isOpen ? Reservations().GetReservationEndRealTime()
                                 : Reservations().GetNextReservationStartRealTime());
    const std::string reserved = std::to_string(Reservations().GetReservationCityCount()) + "/" +
                                 std::to_string(Reservations().GetReserveLimit());
    lbl_CityList->text = Util::TextFormat("GUILD_UI_SIEGEWAR_PRESENT", reserved);
    ShowCities();
    ShowButtons();
}
void GUI_CityRequestWindow::ShowCities() {
    const bool isOpen = GuildManager::IsCanSiegeWarReservation();
    std::vector<ItemData> rows;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        if (!IsToBeReserved(*city)) continue;
        // IsToBeReserved is false without a table row, so the pointer can't be null here.
        const auto& row = *COMMON_SIEGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(city->MyObjID.KIND()));
        // True only between periods and outside a siege, so a row never gets both isSieged and
        // isLater.
        const bool waits = !isOpen && city->HasSiegeWar() && !city->IsDuringSiegeWar();
        rows.push_back({.city = city->MyObjID,
                        .name = Util::Text(row.NameKey),
                        .benefits = Util::TextOfBenefits(row),
                        .time = Util::TextOfNextSiege(*city),
                        .cell = {row.PosX, row.PosZ},
                        .isOpen = isOpen,
                        .isReserved = Reservations().IsRevervationComplete(city->MyObjID.ContentID()),
                        .isChosen = std::ranges::count(m_chosen, city->MyObjID) > 0,
                        .isSieged = !isOpen && city->IsDuringSiegeWar(),
                        .isLater = waits && IsAfterNextReservations(*city)});
    }
    std::ranges::sort(rows, {}, [](const ItemData& row) { return row.city.KIND(); });
    sheetCity->ShowItems<Block>(std::move(rows), &ItemData::city);
}
void GUI_CityRequestWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const auto* const row = COMMON_SIEGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.city.KIND()));
    if (row) Util::SpriteTo(spr_City, row->PortraitSpriteKey);
    lbl_CityName->text = item.name;
    lbl_CityInfo->text = item.benefits;
    lbl_CityTime->text = item.time;
    lbl_Coord->text = Util::GetTextPosition(item.cell.x, item.cell.y);
    Show(spr_Selected, item.isOpen && item.isChosen);
    // The same reservation is shown by go_Completed while the period is open and by go_Request
    // once it has closed.
    Show(go_Completed, item.isOpen && item.isReserved);
    Show(go_Request, !item.isOpen && item.isReserved);
    Show(lbl_Ing, item.isSieged);
    Show(lbl_End, item.isLater);
}
void GUI_CityRequestWindow::ShowButtons() {
    using enum Reservation;
    const Reservation state = State();
    // Every state shows exactly one of the four buttons. With nothing chosen, btn_Request is there
    // but unusable.
    Show(btn_Request, state == Nothing || state == CanRequest);
    SetUsable(btn_Request, state == CanRequest);
    Show(btn_Cancel, state == CanCancel);
    Show(btn_CityList, state == Closed);
    Show(btn_Disabled, state == NotAllowed);
    lbl_Disabled->text = Util::TextFormat("GUILD_REQUIRED_GRADE", Util::Text("GUILD_UI_MEMBER_GRADE_R4"));
}

// Choosing

void GUI_CityRequestWindow::OnChoose(ItemData& city) {
    const Reservation state = State();
    if (state == Reservation::Closed || state == Reservation::NotAllowed) return;
    const auto chosen = std::ranges::find(m_chosen, city.city);
    // Free cities already chosen count towards the limit. With a limit of 3, one reservation and
    // one chosen city give 2, so another fits; then 3 < 3 fails and the next is refused. Giving up
    // a reservation skips this test.
    const auto taken = Reservations().GetReservationCityCount() + static_cast<std::int64_t>(m_chosen.size());
    if (chosen != m_chosen.end()) {
        m_chosen.erase(chosen);
    } else if ((m_chosen.empty() || m_cancels == city.isReserved) &&
               (city.isReserved || taken < Reservations().GetReserveLimit())) {
        // The first city fixes the kind of the whole choice; later ones get here only if they
        // match it.
        m_cancels = city.isReserved;
        m_chosen.push_back(city.city);
    }
    ShowAll();
}
void GUI_CityRequestWindow::OnClickRequest() {
    // Asked anew, because the period may have closed since the buttons were last drawn.
    if (State() != Reservation::CanRequest) return;
    const bool isAsked = AskOnce<proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK>(
        SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RESERVE_REQ, m_chosen);
    // The choice is kept if the request wasn't sent, so that the player can try again.
    if (isAsked) m_chosen.clear();
    ShowAll();
}
void GUI_CityRequestWindow::OnClickCancel() {
    if (State() != Reservation::CanCancel) return;
    const bool isAsked =
        AskOnce<proto::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK>(SendHandle::SendGS_FIELD_CITY_SIEGEWAR_CANCEL_REQ, m_chosen);
    if (isAsked) m_chosen.clear();
    ShowAll();
}

// Going to other windows

void GUI_CityRequestWindow::OnClickPlace(ItemData& city) {
    // Goes by the live city, because the row's own cell comes from the table and not from the
    // field.
    const auto known = Util::FindCity(city.city);
    if (!known || !m_chosen.empty()) return;  // a stray touch would cost the player his choice
    HistoryManager::Instance().ClearUIStack();
    Close();
    Util::ShowOnField({.cell = known->Cell(), .target = known->MyObjID});
}
void GUI_CityRequestWindow::OnClickRank() {
    Open<GUI_RankCityPopup>();
}
void GUI_CityRequestWindow::OnClickLog() {
    LeaveFor("GUI_GuildLogWindow", {}, GUI_GuildLogWindow::PARAM{EnumGuildLogType::SIEGEWAR_RESERVATION});
}

static const Named<GUI_CityRequestWindow> s_named;

}  // namespace game
