/*
 * Works out the next alarm for sieges, city rewards, invasions, the hero task and buffs.
 * AlarmManager calls these functions again after an alarm has come due, so each one starts from
 * the current model data and returns just the nearest moment, or nothing when there is none to
 * wait for. A chain such as "siege is near, siege begins" comes from repeated calls, not from one
 * alarm. Conditions that may change in the meantime, such as an open title screen, are tested when
 * the alarm rings.
 */
#include "model/events/GameAlarms.h"

#include <algorithm>

#include "core/Windows.h"
#include "core/events/Raise.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUILDING_CATSLE_BUFF_INFO.h"
#include "data/tables/CLIENT_PRESENTCONDITION_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "events/ClientEvents.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/Cities.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ItemUse.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/base/GUI_AccelIcon.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// A notice that is later than this, for example after the device slept, is dropped where the ring
// function compares its delay with it.
static constexpr TimeSpan kTooLate = 30s;

static void TakeEarlier(std::optional<Alarm>& first, std::optional<Alarm> other) {
    // An empty candidate changes nothing, and of two alarms with the same time the first one
    // stays.
    if (other && (!first || other->time < first->time)) first = std::move(other);
}

static bool IsTitleShown() {
    return Windows::IsOpen("GUI_TitleScreen");
}

// Sieges

static constexpr TimeSpan kAhead = 300s;

static void AnnounceSiege(const ObjID& city, TimeSpan late) {
    const std::int64_t left = std::chrono::duration_cast<std::chrono::seconds>(kAhead - late).count();
    const auto* const row = Util::CityRowOf(city);
    const auto* const grade =
        row ? QdtManager::GetQDTCityGrade<IQDTCItyGrade>(row->GetKIND(), row->GetGrade()) : nullptr;
    if (!row) return;
    // Minutes are rounded up. On time, (300 + 59) / 60 gives 5; with the longest accepted delay of
    // 30 seconds, (270 + 59) / 60 still gives 5.
    ToastMessage::Show(Util::TextFormat("CITY_OPENTIME_NOTICE_01", (left + 59) / 60,
                                        grade ? Util::Text(grade->GetNameKey()) : std::string(),
                                        Util::Text(row->GetNameKey())));
}
static void TellOfSiege(bool begins) {
    if (begins) {
        ToastMessage::ShowSiegeWar(Util::Text("COMMON_UI_OCCUPATION_START_NOTICE_1"),
                                   Util::Text("CITY_OPENTIME_NOTICE_02"), true);
    } else {
        ToastMessage::Show(Util::Text("CITY_OPENTIME_NOTICE_03"));
    }
    Raise(GameEvent::ID::BGM_STAGE_PLAY,
          USE_BGM_EVENT{.displayBGMData = BGMSound("", 0.3f, 0.3f, 0.5f, true), .stageType = StageType::StageField});
}

static std::optional<Alarm> AlarmOf(const FODCity& city) {
    const TimeSpan remaining =
        city.IsDuringSiegeWar() ? Util::GetSiegeWarRemainGameTime(city) : Util::GetNextSiegeWarRemainRealTime(city);
    // A moment that has passed gives no alarm. Otherwise it would be due at once, and again each
    // time the source is asked.
    if (remaining <= TimeSpan()) return {};
    constexpr TimeSpan kSync = 2s;  // by then, the server has sent the city's new state
    const bool waits = city.ScheduleStatus == EnumSiegeWarStatus::Wait;
    const bool isAhead = waits && remaining > kAhead;
    // A waiting city 1000 seconds before its siege rings after 1000 + 2 - 300 = 702 seconds. About
    // 298 seconds then remain, which is no longer more than kAhead, so the next call sets the
    // alarm for the beginning, 300 seconds later. Without kSync, the second call would see about
    // 300 seconds and might announce the same siege twice.
    const DateTime time = RealTimer::NowExactly() + remaining + kSync - (isAhead ? kAhead : TimeSpan());
    // The city's state is captured now, because it will have changed by the time of the ring: a
    // city that was waiting means that the siege begins, otherwise it ends. The city is kept by
    // ID, not by reference, since its object may be gone by then.
    return Alarm{time, [city = city.MyObjID, waits, isAhead](TimeSpan late) {
                     if (late > kTooLate || IsTitleShown() || IsSiegeSilent()) return;
                     if (isAhead) {
                         AnnounceSiege(city, late);
                     } else {
                         TellOfSiege(waits);
                     }
                 }};
}
static std::optional<Alarm> NextOf(EnumSiegeWarStatus status) {
    std::optional<Alarm> first;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        // Waiting and running cities have separate sources, so a siege that is about to end does
        // not hold back the alarm for one that is about to begin.
        if (city->ScheduleStatus == status) TakeEarlier(first, AlarmOf(*city));
    }
    return first;
}
std::optional<Alarm> NextSiegeAlarm() {
    return NextOf(EnumSiegeWarStatus::Wait);
}
std::optional<Alarm> NextSiegeEndAlarm() {
    return NextOf(EnumSiegeWarStatus::Run);
}

std::optional<Alarm> NextCityRewardAlarm() {
    constexpr TimeSpan kSync = 2s;  // by then, the day has ended for the server, too
    const DateTime time = User::CityRewardContainer().EndOfDay() + kSync;
    // Until the container has moved on to a new day, its old end lies in the past. Returning
    // nothing makes the manager try again later instead of ringing over and over.
    if (RealTimer::IsPastTime(time)) return {};
    // The delay is ignored on purpose of the request: it is a check of the reward's condition, not
    // a notice that goes stale.
    return Alarm{time, [](TimeSpan) { User::CityRewardContainer().CheckRequestCondition_DailyReward(); }};
}

// Invasions

std::optional<InvasionRound> GetInvasionRound() {
    const auto& invasion = ServerInvasionManager::Instance();
    const bool isNear = invasion.eMatchStatus == EnumServerMatchStatus::Ready ||
                        invasion.eMatchStatus == EnumServerMatchStatus::Processing;
    // Outside the Ready and Processing states, or before the season's data is there, no round is
    // reported.
    if (!isNear || !invasion.SeasonInfo) return {};
    const auto& season = *invasion.SeasonInfo;
    return InvasionRound{season.nRound, RealTimer::ToUtcTimeFrom(season.startTime * 1000),
                         RealTimer::ToUtcTimeFrom(season.endTime * 1000)};
}
bool IsSiegeSilent() {
    const auto& invasion = ServerInvasionManager::Instance();
    if (!invasion.InProgressInvasion()) return false;
    const auto* const siege = COMMON_SIEGE_INFO::Instance().GetINVASIONSIEGEWAR(invasion.SeasonInfo->nRound);
    // A round without a row in the siege table is not silent; silence takes a row with ShowAlarm
    // switched off.
    return siege && !siege->ShowAlarm;
}
std::optional<Alarm> NextInvasionAlarm() {
    const auto match = GetInvasionRound();
    if (!match) return {};
    // One source covers both ends of a round: first its start, with a notice, and after that its
    // end.
    const bool hasBegun = match->start <= RealTimer::NowExactly();
    if (!hasBegun) {
        return Alarm{match->start, [round = match->round](TimeSpan) {
                         if (IsTitleShown()) return;
                         ToastMessage::Show(Util::TextFormat("COMMON_SERVER_INVASION_ROUND_START", round));
                     }};
    }
    // No round follows the final one, so there is no reason to wait for its end.
    if (match->round >= COMMON_SERVER_MATCH_INFO::SERVER_INVASION_FINAL_ROUND) return {};
    return Alarm{match->end, [](TimeSpan) {}};  // no notice; by then, the next round is known
}

// Reminders before a task ends; NoticeTime is in minutes

std::optional<Alarm> NextAchieveHeroAlarm() {
    constexpr std::int64_t kHero = 9;
    constexpr std::uint64_t kToldMark = 20;
    const auto tasks = User::UserTimedTaskManager().Of(EnumAcceleration::AchieveHero);
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    // The reminder is pointless once the hero is owned, and the mark suppresses it as well. The
    // test for empty tasks must stay before tasks.front() below.
    if (tasks.empty() || User::HeroContainer().FindHeroByKind(kHero) ||
        std::ranges::find(marks, kToldMark, &ObjID::KIND) != marks.end()) {
        return {};
    }
    const TimeSpan left = TimeSpan(tasks.front()->EndTime) - GameTimer::Now();
    if (left < 1s) return {};
    TimeSpan before{};
    std::string_view textKey;
    for (const auto& row : CLIENT_PRESENTCONDITION_INFO::Instance().GetACCELNOTICETABLE()) {
        const TimeSpan notice = std::chrono::minutes(row.NoticeTime);
        // The last row that fits wins, so the rows must be in ascending order for the nearest
        // notice to be found. With rows of 10, 30 and 60 minutes and 45 minutes left, 10 and then
        // 30 are taken and 60 is not; the alarm rings in 45 - 30 = 15 minutes.
        if (notice <= std::chrono::floor<std::chrono::seconds>(left)) before = notice, textKey = row.TextKey;
    }
    // textKey is a view of the row's text and is not copied, so the table must outlive the alarm.
    return Alarm{RealTimer::Now() + left - before, [textKey](TimeSpan late) {
                     auto* const icon = Windows::Find<GUI_AccelIcon>();
                     if (late <= kTooLate && icon) icon->RefreshUI_SpeechAccel(textKey);
                 }};
}

// Reminders before a buff ends; NoticeTime is in seconds

using BuffTask = Ptr<const UserTimedTaskObj>;
using Notices = PresentConditionManager;

static std::optional<Alarm> NoticeOf(const UserTimedTaskObj& buff, Notices::MessageType type, std::string_view textKey,
                                     std::string_view nameKey) {
    std::int64_t before = 0;
    for (const auto& row : CLIENT_PRESENTCONDITION_INFO::Instance().GetBUFFNOTICETABLE()) {
        // Takes the largest notice whose moment is still to come, in whatever order the rows are.
        // If a buff ends in 400 seconds and the rows say 600, 300 and 60, the first is past and
        // 300 wins: the alarm rings in 100 seconds and speaks of 300 / 60 = 5 minutes. The next
        // call then finds 60. EndTime is in milliseconds, hence the factor 1000.
        if (!GameTimer::IsPastTime(buff.EndTime - row.NoticeTime * 1000))
            before = std::max<std::int64_t>(before, row.NoticeTime);
    }
    // Zero means that the moments of the notices are all past, so this buff gets no further
    // reminder.
    if (before == 0) return {};
    const TimeSpan left = GameTimer::GetTimeSpanFrom(buff.EndTime - before * 1000);
    // The name is resolved now and stored as a string, while textKey is captured as a view. The
    // callers pass literals for it, which live long enough.
    return Alarm{RealTimer::NowExactly() + left, [=, name = Util::Text(nameKey)](TimeSpan late) {
                     if (late > kTooLate) return;
                     Notices::Instance().AddBuffNoticeMessage(type, Util::TextFormat(textKey, name, before / 60));
                 }};
}
static std::optional<Alarm> NoticeOfItem(const BuffTask& buff) {
    const auto* const item = buff ? COMMON_ITEM_INFO::Instance().GetTABLE(buff->TargetKind()) : nullptr;
    if (!item) return {};
    const auto* const group = CLIENT_BUILDING_CATSLE_BUFF_INFO::Instance().GetTABTABLE(item->Group);
    return NoticeOf(*buff, Notices::MessageType::ItemBuff, "COMMON_UI_NUDGE_BUFF", group ? group->TabName : "");
}
std::optional<Alarm> NextItemBuffAlarm() {
    const auto groups = CLIENT_BUILDING_CATSLE_BUFF_INFO::Instance().GetTABTABLE();
    // The shield is asked for separately and competes with the buffs of the groups for the
    // earliest notice. Without groups in the table there is no alarm for the shield either.
    auto first = groups.empty() ? std::nullopt : NoticeOfItem(CShieldHelper::GetShield());
    for (const auto& group : groups) {
        TakeEarlier(first, NoticeOfItem(Util::GetTimedTaskBuff(EnumCategory::Item, group.TabGroup)));
    }
    return first;
}
std::optional<Alarm> NextTreasureBuffAlarm() {
    std::optional<Alarm> first;
    for (const auto& treasure : User::InventoryContainer().GetTreasures()) {
        // A treasure without a running buff is skipped here, because NoticeOf needs an existing
        // task.
        const BuffTask buff = Util::GetTimedTaskBuff(EnumCategory::Treasure, treasure->Kind());
        if (!buff) continue;
        const auto* const row = COMMON_TREASURE_INFO::Instance().GetTREASUREDEFAULT(buff->TargetKind());
        TakeEarlier(first,
                    NoticeOf(*buff, Notices::MessageType::TresureBuff, "COMMON_UI_NUDGE_SKILL", row ? row->Name : ""));
    }
    return first;
}
void AskForBuffAlarms() {
    // Add replaces the source of that name and asks it immediately. Calling this again after a
    // buff has started or changed therefore refreshes an alarm that would otherwise keep its old
    // time until it rings.
    AlarmManager::Instance().Add("ItemBuff", NextItemBuffAlarm);
    AlarmManager::Instance().Add("TreasureBuff", NextTreasureBuffAlarm);
}

}  // namespace game
