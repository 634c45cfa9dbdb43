/*
 * Lets a friend in the player's guild call for joint attacks on a fixed target and leads his march
 * through its states. Meet sets up the friend, his base and the time of his first call. Due then
 * says whether a step is due and for when, and GoOn takes that step: call, leave, turn back,
 * finish. There is one march at a time, and while it exists no new call begins.
 */
#include "peer/field/Muster.h"

#include <algorithm>
#include <utility>

#include "peer/People.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kMinute = 60 * 1'000;
// A call stays open for 10 minutes, and calls begin 6 hours apart.
static constexpr std::int64_t kWaits = 10 * kMinute, kPause = 6 * 60 * kMinute;

ObjID Muster::Home() const {
    return ObjID(EnumCategory::IsleUser, 1, m_friend);
}
void Muster::Meet(std::int64_t friendID, const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player, Cell home,
                  std::int64_t now) {
    constexpr std::int64_t kFirst = 3 * kMinute;
    *this = {};
    // Everything was reset just before, so an unknown friend leaves no trace of the earlier one.
    const Person* const person = FindPerson(friendID);
    if (!person) return;
    m_home = home;
    m_friend = friendID;
    m_first = now + kFirst;
    // Copied from the player for the guild's fields; name, level and power are replaced right
    // after.
    m_self = player;  // the friend is in the same guild
    m_self.Name = m_self.ObjectName = person->name;
    m_self.Level = m_self.ObjectLevel = person->level;
    m_self.BattlePower = TroopPower({TroopOf(*person, kSoldiersOfAlly)});
    m_bases = {{Home(), home.x, home.y,
                answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = person->name,
                                                   .LV = person->level,
                                                   .GuildID = static_cast<std::int64_t>(player.GuildID.DatabaseID()),
                                                   .GuildNick = player.GuildNick,
                                                   .GuildMark = player.GuildMark,
                                                   .CommanderRank = 1,
                                                   .HomeServer = player.HomeServer}}};
}

// Changes only the friend's entry for later descriptions. One that a march already carries stays
// as it is until Describe runs again.
void Muster::ShowGuildOf(const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player) {
    m_self.GuildNick = player.GuildNick;
    m_self.GuildMark = player.GuildMark;
}

std::vector<answer::INFO_SQUAD> Muster::Helpers() const {
    return m_helps ? std::vector{TroopOf(KnownPerson(m_friend), kSoldiersOfAlly)} : std::vector<answer::INFO_SQUAD>();
}

static bool Does(const std::optional<answer::INFO_FIELD_TASK>& march, EnumFieldTaskState state) {
    return march && march->State == static_cast<int>(state);
}
bool Muster::IsCalling() const {
    return Does(m_march, EnumFieldTaskState::WaitRally);
}
// Returns the moment at which the step was due, not the current time. A caller who comes late can
// thus pass it to GoOn, and the march's times stay as if he had been punctual.
std::optional<std::int64_t> Muster::Due(std::int64_t now, std::optional<std::int64_t> playerComes) const {
    constexpr std::int64_t kGetsReady = 5'000;
    if (m_march) {
        const std::int64_t end = m_march->EndTime;
        // While the friend waits, the player's arrival can shorten the wait. If the call ends at
        // 600 seconds and the player comes at 200, the friend leaves at 205; if he comes at 598,
        // the end at 600 counts.
        const std::int64_t next = IsCalling() && playerComes ? std::min(end, *playerComes + kGetsReady) : end;
        return next <= now ? std::optional(next) : std::nullopt;
    }
    if (m_friend == 0 || now < m_first) return {};
    // Goes back to the latest call. At 12 hours and 4 minutes after the first one, the remainder
    // is 4 minutes, so a call from 4 minutes ago is still open. At 11 minutes past, it has lapsed
    // and nothing is due.
    const std::int64_t call = now - (now - m_first) % kPause;  // calls that the player has missed are skipped
    // The comparison with m_last keeps a call that has already been made from being repeated
    // within its 10 minutes.
    return call > m_last && now < call + kWaits ? std::optional(call) : std::nullopt;
}

void Muster::Call(std::int64_t time) {
    constexpr std::int64_t kFirstNumber = 1'000'000;  // apart from the numbers of all other marches
    m_last = time;
    // The number is made from the time in seconds, so calls hours apart get different ones: 5'000
    // milliseconds give 1'000'005.
    m_march = {.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, kFirstNumber + time / 1'000),
               .OwnerID = ObjID(EnumCategory::User, 0, m_friend),
               .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
               .State = static_cast<int>(EnumFieldTaskState::WaitRally),
               .AttackerID = Home(),
               .DefenderID = kTarget,
               .FinalTargetID = kTarget,
               .BeginTime = time,
               .EndTime = time + kWaits,
               .AttackerSquads = {TroopOf(KnownPerson(m_friend), kSoldiersOfAlly)}};
    // Only the path is needed now. The travel time returned is ignored, because the march first
    // waits for others and GoOn works it out at the departure.
    SendAlong(*m_march, m_home, {kTargetX, kTargetY});
    Describe(1);
}
// Needs a march, since the leader and his march's ID are taken from it. The count includes the
// friend's own squad.
void Muster::Describe(int squads) {
    answer::INFO_FIELD_TASK_BASE_CLIENT description{.Attacker = {m_self},
                                                    .Defender = {{.BattlePower = GarrisonOf(kTarget).power}}};
    description.RallyInfo = {
        {.LeaderID = m_march->OwnerID, .SquadCount = squads, .LeaderFieldTaskID = m_march->GameObjID}};
    m_march->Description = ToBytes(description);
}
answer::INFO_FIELD_TASK Muster::GoOn(std::int64_t time, int squadsOfPlayer) {
    using enum EnumFieldTaskState;
    // He leaves only if the player has brought squads. Without them, a call that is due falls
    // through to the last branch and ends without a fight.
    const bool leaves = IsCalling() && squadsOfPlayer > 0;
    if (!m_march) {
        Call(time);
    } else if (leaves || Does(m_march, GoToTarget)) {
        // The player's squads are added to the friend's one: two of them make three.
        if (leaves) Describe(1 + squadsOfPlayer);
        // A march that has just left goes to the target, and one that was already going there
        // turns back.
        m_march->State = static_cast<int>(leaves ? GoToTarget : ComebackHome);
        m_march->BeginTime = time;
        // The way back takes as long as the way there, as both are measured between the same two
        // cells.
        m_march->EndTime = time + SendAlong(*m_march, m_home, {kTargetX, kTargetY});
    } else {
        // Takes the march out of the member, so that Due looks for the next call again. The caller
        // gets the finished march as a last copy to report.
        answer::INFO_FIELD_TASK home = *std::exchange(m_march, {});
        home.State = static_cast<int>(Finish);
        home.EndTime = time;
        return home;
    }
    return *m_march;
}

}  // namespace peer
