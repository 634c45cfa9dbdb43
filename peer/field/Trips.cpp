#include "peer/field/Trips.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>
#include <set>
#include <utility>

#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/request/GS_FIELD.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/field/Lairs.h"
#include "peer/field/Middle.h"
#include "peer/field/Muster.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kIronOfMonsters = 300;                     // for each of their levels
static constexpr std::int64_t kGathering = 10'000, kMostGathered = 500;  // milliseconds; food
static constexpr int kAttackers = 1, kDefenders = 2;                     // sides of a fight
std::vector<answer::INFO_FIELD_TASK> Trips::Marches() const {
    std::vector<answer::INFO_FIELD_TASK> marches = m_supplies;
    if (m_march) marches.push_back(*m_march);
    for (const Trip& other : m_others) marches.push_back(*other.m_march);
    for (const auto* const other : {&m_revenge.March(), &m_muster.March()}) {
        if (*other) marches.push_back(**other);
    }
    return marches;
}

// His marches get further only when he looks in, but who must be back by then is. A rally hasn't left yet.
bool Trips::IsBack(const Trip& trip, std::int64_t now) const {
    const answer::INFO_FIELD_TASK& march = *trip.m_march;
    const std::int64_t way = march.EndTime - march.BeginTime;
    switch (static_cast<EnumFieldTaskState>(std::int32_t{march.State})) {
        case EnumFieldTaskState::WaitRally:
            return trip.m_rally.IsEmpty();
        case EnumFieldTaskState::GoToRallyPoint:
            return false;
        case EnumFieldTaskState::ComebackHome:
            return now >= march.EndTime;
        case EnumFieldTaskState::CollectResource:
        case EnumFieldTaskState::CityWait:
            return now >= march.EndTime + trip.m_way;
        default: {
            const bool stays = march.GameObjID.KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::SquadSupport);
            const bool gathers = march.DefenderID.Category() == EnumCategory::IsleResource;
            const bool guards = trip.m_isGarrison || march.DefenderID == Siege::kTower;
            const std::int64_t there = gathers  ? kGathering
                                       : guards ? std::max<std::int64_t>(EndOfSiege() - march.EndTime, 0)
                                                : 0;
            return !stays && now >= march.EndTime + way + there;
        }
    }
}

// Who has a place goes there first, then the strongest.
std::vector<answer::INFO_SQUAD> Trips::Defenders(std::int64_t now) const {
    constexpr std::size_t kPlaces = 2;  // as the hero camp has them
    std::vector<answer::INFO_SQUAD> home = m_squads.All();
    std::set<ObjID> away;
    if (m_march && !IsBack(*this, now)) away.insert(m_march->GameObjID);
    for (const Trip& other : m_others) {
        if (!IsBack(other, now)) away.insert(other.m_march->GameObjID);
    }
    std::erase_if(home, [&](const auto& squad) {
        const bool returns =
            ObjID(squad.FieldTaskID).KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::SquadReturn);
        return away.contains(squad.FieldTaskID) || (squad.HostID != m_base && !returns) || squad.Units.empty();
    });
    std::ranges::stable_sort(
        home, {}, [](const auto& squad) { return std::pair(squad.DefensiveSlot == 0, -TroopPower({squad})); });
    if (home.size() > kPlaces) home.resize(kPlaces);
    return home;
}

// How many fights the client may choose, it reads in the same sample.
static int FightsOf(std::int32_t choice) {
    for (const SampleRow& row : SampleRows("COMMON_FIELD_BUILDING_INFO", "[RELAYATTACK]")) {
        if (choice != 0 && row.Number("KIND") == choice) return static_cast<int>(row.Number("RelayCount"));
    }
    return 1;
}

answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT Trips::Attacker() const {
    auto attacker = m_self;
    attacker.BattlePower = m_march->BattlePower;
    return attacker;
}

answer::INFO_FIELD_TASK_BASE_CLIENT Trips::Sides(const ObjID& target) const {
    const auto* const neighbour = Neighbour(target);
    answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT other{.BattlePower = neighbour ? GarrisonOf(target).power : 0,
                                                     .HomeServer = int{m_self.HomeServer}};
    const auto own = std::ranges::find(m_outposts, target, &answer::INFO_GAMEOBJECT::GameObjID);
    const auto stands = neighbour ? neighbour->Description : answer::INFO_SIMPLE_GAMEOBJECT().Description;
    if (const auto* const base = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&stands)) {
        const Person& person = KnownPerson(static_cast<std::int64_t>(target.DatabaseID()));
        other.Name = other.ObjectName = person.name;
        other.Level = other.ObjectLevel = int{base->LV};
    } else if (const auto* const outpost = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_OUTPOST>(&stands)) {
        other.ObjectName = outpost->Name;
        other.ObjectLevel = int{outpost->LV};
    } else if (const auto* const resource = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&stands)) {
        other.ObjectLevel = int{resource->LV};
    } else if (own != m_outposts.end()) {
        const auto& planned = std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(own->Description);
        other.ObjectName = planned.Name;
        other.ObjectLevel = int{planned.LV};
    }
    return {.Attacker = {Attacker()},
            .Defender = {other},
            .BattleResult = m_hasWon    ? kAttackers
                            : m_hasLost ? kDefenders
                                        : 0,
            .TeamSide = kAttackers};
}

std::vector<std::uint8_t> Trips::DescribeFights(const ObjID& target, int done) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(target);
    const int many = m_fights > 1 ? m_fights : 0;  // told, too, since the client keeps what it knew of more
    description.RelayActionInfo = {{.CurRelayCount = done, .MaxRelayAction = many}};
    return ToBytes(description);
}

static std::int64_t RallyWait(int choice) {  // as COMMON_CONST_INFO has them
    constexpr std::int64_t kMinutes[] = {5, 10, 30, 60};
    return kMinutes[std::clamp(choice - 1, 0, 3)] * 60 * 1000;
}

std::optional<answer::INFO_FIELD_TASK> Trips::Depart(const proto::GS_FIELD_TASK_CREATE_REQ& asked, const Help& help,
                                                     std::int64_t now) {
    constexpr int kSupport = static_cast<int>(EnumFieldTaskKind::SquadSupport);
    constexpr int kReturn = static_cast<int>(EnumFieldTaskKind::SquadReturn);
    const ObjID targetID(asked.TargetObjID());
    const auto* const neighbour = Neighbour(targetID);
    const auto outpost = std::ranges::find(m_outposts, targetID, &answer::INFO_GAMEOBJECT::GameObjID);
    const bool isAgainstFriend = targetID == m_muster.Home() && asked.Type() != kSupport && asked.Type() != kReturn &&
                                 asked.RallyType() != static_cast<int>(EnumFieldTaskRally::RallyMember);
    const bool isThere = !isAgainstFriend && (neighbour || outpost != m_outposts.end());
    const bool scouts = asked.Type() == static_cast<int>(EnumFieldTaskKind::Scout);
    const bool returns = asked.Type() == kReturn;
    const auto isHome = [this](const ObjID& id) {
        const auto* const squad = m_squads.SquadOf(id);
        return squad && squad->FieldTaskID.IsEmpty() && Squads::IsWell(*squad);
    };
    const auto& squads = asked.Squads();
    const bool areHome = std::all_of(squads.begin(), squads.end(), [&](const auto& id) { return isHome(ObjID(id)); });
    // Whoever sends troops into a city of his guild leads those who may still join them there.
    const bool isOfSiege = targetID == Siege::kCity || targetID == Siege::kTower;
    const bool isGarrison = isOfSiege && asked.RallyType() == static_cast<int>(EnumFieldTaskRally::RallyMember);
    if (!isThere || !areHome || (squads.empty() && !scouts) || (isGarrison && !m_city.IsHeld(targetID))) return {};
    const int x = outpost != m_outposts.end() ? int{outpost->Pos_X} : int{neighbour->PosX};
    const int y = outpost != m_outposts.end() ? int{outpost->Pos_Y} : int{neighbour->PosY};
    const int kind = isGarrison ? static_cast<int>(EnumFieldTaskKind::City) : asked.Type();
    const ObjID id(EnumCategory::FieldTask, kind, ++m_marches);
    std::vector<answer::INFO_SQUAD> leaving;
    for (const auto& wanted : squads) {
        m_squads.SquadOf(ObjID(wanted))->FieldTaskID = id;
        leaving.push_back(*m_squads.SquadOf(ObjID(wanted)));
    }
    if (m_march) m_others.push_back(std::exchange(static_cast<Trip&>(*this), {}));
    m_fights = FightsOf(asked.RelayActionKIND());
    m_help = help;
    const auto camp = CampOf(ObjID(asked.BaseCampID()));
    m_march = {.GameObjID = id,
               .OwnerID = m_player,
               .RallyType = asked.RallyType(),
               .State = static_cast<int>(returns ? EnumFieldTaskState::ComebackHome : EnumFieldTaskState::GoToTarget),
               .AttackerID = camp.GameObjID,
               .DefenderID = targetID,
               .FinalTargetID = targetID,
               .BeginTime = now,
               .BattlePower = PowerInFight(leaving, help),
               .AttackerSquads = leaving};
    m_march->Description = DescribeFights(targetID, 0);
    m_march->EndTime = now + SendAlong(*m_march, {camp.Pos_X, camp.Pos_Y}, {x, y});
    if (asked.RallyType() == static_cast<int>(EnumFieldTaskRally::RallyLeader)) {
        m_march->State = static_cast<int>(EnumFieldTaskState::WaitRally);
        m_march->EndTime = now + RallyWait(asked.RallyWaitTime());
        m_isImpatient = asked.RallyAutoStart() != 0 || IsOfRaid(targetID);  // it will have gone by then
        m_march->Description = DescribeRally(Attacker());
    }
    m_isGarrison = isGarrison;
    if (isGarrison) {
        m_march->RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader);
        m_march->Description = DescribeRally(Attacker());
    }
    return m_march;
}

answer::INFO_FIELD_TASK Trips::Weaken(const answer::INFO_SQUAD& squad) {
    m_squads.SquadOf(squad.GameObjID)->Units = squad.Units;
    *std::ranges::find(m_march->AttackerSquads, squad.GameObjID, &answer::INFO_SQUAD::GameObjID) = squad;
    m_march->BattlePower = PowerInFight(m_march->AttackerSquads, m_help);
    m_march->Description = DescribeFights(m_march->DefenderID, 0);
    return *m_march;
}

bool Trips::IsWaiting(const std::optional<answer::INFO_FIELD_TASK>& march) {
    return march && march->State == static_cast<int>(EnumFieldTaskState::WaitRally);
}

bool Trips::IsLed(const std::optional<answer::INFO_FIELD_TASK>& march) {  // by the player
    return IsWaiting(march) && march->RallyType == static_cast<int>(EnumFieldTaskRally::RallyLeader);
}

std::vector<std::uint8_t> Trips::DescribeRally(const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(m_march->DefenderID);
    description.Attacker = {member};
    description.Attacker[0].GuildID = m_self.GuildID;
    const bool isLed = m_rally.IsEmpty();
    description.RallyInfo = {{.LeaderID = isLed ? m_player : ObjID(EnumCategory::User, 0, m_joined),
                              .SquadCount = static_cast<int>(m_march->AttackerSquads.size()),
                              .LeaderFieldTaskID = isLed ? m_march->GameObjID : m_rally}};
    return ToBytes(description);
}

std::optional<answer::INFO_FIELD_TASK> Trips::Hurry(const ObjID& march, std::int64_t now) {
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    if (!m_march || m_march->GameObjID != march || IsWaiting(m_march) || now >= m_march->EndTime) return {};
    const std::int64_t saved = (m_march->EndTime - now) / 2;
    m_march->BeginTime = m_march->BeginTime - saved;  // so that he is as far as he would have been then
    m_march->EndTime = m_march->EndTime - saved;
    return m_march;
}

const Trip* Trips::TripOf(const ObjID& march) const {
    const auto isIt = [&](const Trip& trip) { return trip.m_march && trip.m_march->GameObjID == march; };
    if (isIt(*this)) return this;
    const auto found = std::ranges::find_if(m_others, isIt);
    return found == m_others.end() ? nullptr : &*found;
}

static bool IsInBattle(const std::optional<answer::INFO_FIELD_TASK>& march) {
    return march && march->State == static_cast<int>(EnumFieldTaskState::BattleThreadWait);
}

bool Trips::IsFighting(const ObjID& march) const {
    const Trip* const trip = TripOf(march);
    return trip && IsInBattle(trip->m_march);
}

bool Trips::WillWin(const ObjID& march) const {
    return IsStrongEnough(*TripOf(march));
}

bool Trips::WillBeNarrow(const ObjID& march) const {
    constexpr double kEven = 1.1;  // the client says so before, and that it costs soldiers
    const Trip& trip = *TripOf(march);
    const bool isHunt = trip.m_march->DefenderID.Category() == EnumCategory::Monster;
    return isHunt && IsStrongEnough(trip) && !IsStrongEnough(trip, kEven);
}

double Trips::LostByWinner(const ObjID& march) const {
    const Trip& trip = *TripOf(march);
    return peer::LostByWinner(PowerOf(trip), GarrisonOf(trip.m_march->DefenderID).power);
}

const std::vector<answer::INFO_SQUAD>& Trips::SquadsOf(const ObjID& march) const {
    return TripOf(march)->m_march->AttackerSquads;
}

std::vector<std::uint8_t> Trips::DescribeBattle(EnumBattleEngageState engaged) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(m_march->DefenderID);
    description.BattleEngageState = static_cast<int>(engaged);
    return ToBytes(description);
}

std::optional<answer::INFO_FIELD_TASK> Trips::TakeOver(const ObjID& march, std::int64_t now) {
    constexpr std::int64_t kLongest = 2 * 60 * 1'000;  // he may have left the game
    if (!IsFighting(march)) return {};
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    m_march->EndTime = now + kLongest;
    m_march->Description = DescribeBattle(EnumBattleEngageState::Engage);
    m_isTakenOver = true;
    return m_march;
}

void Trips::OfferFights() {
    for (const auto& march : Marches()) {
        if (!IsFighting(march.GameObjID)) continue;
        TurnTo([&](const auto& each) { return each.GameObjID == march.GameObjID; });
        m_march->Description = DescribeBattle(EnumBattleEngageState::WaitEngage);
    }
}

std::vector<answer::INFO_FIELD_TASK> Trips::RenameMarches() {
    std::vector<answer::INFO_FIELD_TASK> renamed;
    for (const auto& march : Marches()) {
        const bool waits = IsWaiting(march) || march.State == static_cast<int>(EnumFieldTaskState::CityWait);
        if (march.OwnerID != m_player || !waits) continue;
        TurnTo([&](const auto& each) { return each.GameObjID == march.GameObjID; });
        m_march->Description = DescribeRally(Attacker());
        renamed.push_back(*m_march);
    }
    return renamed;
}

void Trips::EndFight(const ObjID& march, std::int64_t now) {
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    m_march->EndTime = now;
    m_isSeen = true;
}

int Trips::FightOnce(const ObjID& march) {
    const Trip* const trip = TripOf(march);
    if (!trip || trip->m_march->State != static_cast<int>(EnumFieldTaskState::GoToTarget) || trip->m_fights == 1)
        return 0;
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    const int wanted = std::exchange(m_fights, 1);
    m_march->Description = DescribeFights(m_march->DefenderID, 0);
    return wanted;
}

std::vector<answer::INFO_FIELD_TASK> Trips::Recall(const ObjID& march, std::int64_t now) {
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    constexpr int kBack = static_cast<int>(EnumFieldTaskState::ComebackHome);
    if (!m_march || m_march->GameObjID != march || m_march->State == kBack || m_isTakenOver) return {};
    const bool isWithFriend = !m_rally.IsEmpty() && IsWaiting(m_march);
    if (!m_rally.IsEmpty() && m_march->DefenderID == Muster::kTarget) return {};  // the others count on him
    const bool hasGathered = IsGathering();
    if (hasGathered) m_gathered = m_gathered * (now - m_march->BeginTime) / kGathering;
    const std::int64_t way = hasGathered || IsInBattle(m_march) || IsOnGuard() ? m_way
                             : isWithFriend                                    ? WayHome()
                             : IsWaiting(m_march)                              ? 0
                                                                               : now - m_march->BeginTime;
    m_march->State = kBack;
    m_march->BeginTime = now;
    m_march->EndTime = now + way;
    m_hasTurned = true;
    std::vector<answer::INFO_FIELD_TASK> changed{*m_march};
    if (m_friend) {
        m_friend->State = static_cast<int>(EnumFieldTaskState::Finish);
        m_friend->EndTime = now;
        changed.push_back(*std::exchange(m_friend, {}));
    }
    return changed;
}

bool Trips::IsGathering() const {
    return m_march && m_march->State == static_cast<int>(EnumFieldTaskState::CollectResource);
}

bool Trips::IsOnGuard() const {
    return m_march && m_march->State == static_cast<int>(EnumFieldTaskState::CityWait);
}

bool Trips::IsGatheredAt(const ObjID& place) const {
    return std::ranges::any_of(Marches(), [&](const auto& march) {
        return march.DefenderID == place && march.State == static_cast<int>(EnumFieldTaskState::CollectResource);
    });
}

std::int64_t Trips::Load() const {  // of the heroes who are out
    std::int64_t load = 0;
    for (const auto& squad : m_march->AttackerSquads) {
        for (const auto& hero : squad.Heroes) {
            const auto kind = static_cast<std::int64_t>(ObjID(hero.HeroID).KIND());
            const auto row = SampleRowOf("COMMON_HERO_INFO", "[TABLE]", {{"KIND", kind}, {"LV", hero.LV}});
            if (row) load += row->Value("CollectProperties", "Labor.0");
        }
    }
    return load;
}

void Trips::Gather(std::int64_t now) {
    m_gathered = std::min(kMostGathered, Load());
    m_way = m_march->EndTime - m_march->BeginTime;
    m_march->State = static_cast<int>(EnumFieldTaskState::CollectResource);
    m_march->BeginTime = now;
    m_march->EndTime = now + kGathering;
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(m_march->DefenderID);
    description.ResourceInfo = {
        {.ResourceType = static_cast<int>(EnumResourcePoint::Food), .ResourceAmount = m_gathered}};
    m_march->Description = ToBytes(description);
}

std::int64_t Trips::WayHome() {  // from where he has got to with a friend
    const auto camp = CampOf(m_march->AttackerID);
    const answer::INFO_POINT there = *m_march->PosTarget.Get();
    return SendAlong(*m_march, {camp.Pos_X, camp.Pos_Y}, {there.X, there.Y});
}

void Trips::StandGuard(std::int64_t now, std::int64_t way) {  // while the siege goes on
    m_isGarrison = true;
    m_way = way;
    m_march->State = static_cast<int>(EnumFieldTaskState::CityWait);
    m_march->BeginTime = now;
    m_march->EndTime = EndOfSiege();
    m_city.Station();
}

std::vector<answer::INFO_FIELD_TASK> Trips::LeaveCity(std::int64_t now) {
    std::vector<answer::INFO_FIELD_TASK> changed;
    for (const auto& march : Marches()) {
        if (march.State != static_cast<int>(EnumFieldTaskState::CityWait)) continue;
        for (auto& back : Recall(march.GameObjID, now)) changed.push_back(std::move(back));
    }
    return changed;
}

void Trips::Station(const ObjID& host) {
    for (auto& squad : m_squads.All()) {
        if (squad.FieldTaskID == m_march->GameObjID) squad.HostID = host;
    }
}

static std::int64_t LevelOfMonster(const ObjID& id) {  // 1 for others, and for those of raids
    const auto row = FieldMap::IsOfRaid(id) ? std::nullopt : MonsterRow(id);
    return row ? row->Number("Level") : 1;
}

static std::vector<answer::INFO_SQUAD> AllOf(const Trip& trip) {
    auto squads = trip.m_march->AttackerSquads;
    if (trip.m_joined != 0) squads.push_back(TroopOf(KnownPerson(trip.m_joined), kSoldiersOfAlly));
    return squads;
}

std::int64_t Trips::PowerOf(const Trip& trip) const {
    const bool isMonster = trip.m_march->DefenderID.Category() == EnumCategory::Monster;
    return isMonster ? SoldiersPower(AllOf(trip), m_squads.Arms()) : TroopPower(AllOf(trip));
}

bool Trips::IsStrongEnough(const Trip& trip, double times) const {
    const ObjID& target = trip.m_march->DefenderID;
    const std::int64_t whole = GarrisonOf(target).power;
    const std::int64_t theirs =
        target == Siege::kCity && m_city.IsUnderFire() ? whole * (10'000 - Siege::kDamage) / 10'000 : whole;
    // Which takes a tenth, as COMMON_CONST_INFO has it.
    const bool isStudied = target.ContentID() == m_studied.ContentID();
    const auto left = static_cast<double>(isStudied ? theirs * 9 / 10 : theirs);
    return Wins(PowerOf(trip), HelpFor(AllOf(trip), trip.m_help), static_cast<std::int64_t>(left * times));
}

void Trips::Fight() {
    const bool isOfCity = m_march->DefenderID == Siege::kCity, isOfTower = m_march->DefenderID == Siege::kTower;
    if ((isOfCity && !m_city.IsFoughtFor()) || (isOfTower && !m_city.IsTowerFoughtFor())) {  // nobody is left to fight
        m_hasTurned = true;
        return;
    }
    m_hasWon = IsStrongEnough(*this);
    m_hasLost = !m_hasWon;
    m_narrowWins = WillBeNarrow(m_march->GameObjID) ? m_fights : 0;
    if (m_narrowWins > 0) m_squads.Bury(m_march->AttackerSquads, m_narrowWins);
    if (m_hasWon && m_isTakenOver) m_won = m_march->GameObjID;
    if (m_hasWon && isOfCity) m_city.Take();
    for (Trip& other : m_others) {  // it may be over sooner now
        if (other.m_march->State == static_cast<int>(EnumFieldTaskState::CityWait))
            other.m_march->EndTime = std::min(std::int64_t{other.m_march->EndTime}, EndOfSiege());
    }
    if (m_hasWon && isOfTower) m_city.TakeTower();
    if (!m_hasLost) return;
    m_fights = 1;  // of those that he wanted
    m_squads.Bury(m_march->AttackerSquads);
    // Before such a fight the client says that they are much stronger.
    const bool isWarned = m_march->DefenderID.Category() == EnumCategory::Monster && !IsOfRaid(m_march->DefenderID);
    if (isWarned && !IsStrongEnough(*this, 0.5)) m_squads.Wound(m_march->AttackerSquads[0]);
}

// There, and back again: who is beaten on this server runs away, and leaves some iron behind.
std::optional<answer::INFO_FIELD_TASK> Trips::GoOn(std::int64_t now) {
    TurnTo([&](const auto& each) { return now >= each.EndTime; });
    if (!m_march || now < m_march->EndTime) return {};
    const bool hasFought = IsInBattle(m_march);
    const bool isThere = hasFought || m_march->State == static_cast<int>(EnumFieldTaskState::GoToTarget);
    if (isThere && m_march->DefenderID.Category() == EnumCategory::IsleResource) {
        Gather(now);
        return m_march;
    }
    const bool isAlone = m_march->RallyType == static_cast<int>(EnumFieldTaskRally::Single);
    if (isThere && !hasFought && isAlone && m_march->DefenderID == Muster::kTarget) {
        constexpr std::int64_t kWaits = 60'000;
        m_way = m_march->EndTime - m_march->BeginTime;
        m_march->State = static_cast<int>(EnumFieldTaskState::BattleThreadWait);
        m_march->BeginTime = now;
        m_march->EndTime = now + kWaits;
        m_march->Description = DescribeBattle(EnumBattleEngageState::WaitEngage);
        return m_march;
    }
    if (m_march->State == static_cast<int>(EnumFieldTaskState::GoToRallyPoint)) {
        m_march->State = static_cast<int>(EnumFieldTaskState::WaitRally);
        m_march->BeginTime = m_march->EndTime;
        m_march->EndTime = m_muster.March()->EndTime;
        return m_march;
    }
    const auto kind = static_cast<EnumFieldTaskKind>(m_march->GameObjID.KIND());
    // An outpost may be given up while they are on their way, and the guild of a friend be left.
    const bool isGone = !Neighbour(m_march->DefenderID) && !OutpostOf(m_march->DefenderID);
    const bool stays = isThere && kind == EnumFieldTaskKind::SquadSupport && !isGone;
    if (stays) Station(m_march->DefenderID);
    if (kind == EnumFieldTaskKind::SquadReturn) Station(m_base);
    m_hasTurned = m_hasTurned || m_isGarrison || IsWaiting(m_march);  // nobody came: they have never left
    const std::int64_t way = IsGathering() || IsOnGuard() || hasFought ? m_way
                             : IsWaiting(m_march)                      ? 0
                             : isThere && !m_rally.IsEmpty()           ? WayHome()
                                                                       : m_march->EndTime - m_march->BeginTime;
    const bool isHome = stays || m_march->State == static_cast<int>(EnumFieldTaskState::ComebackHome);
    m_march->State = static_cast<int>(isHome ? EnumFieldTaskState::Finish : EnumFieldTaskState::ComebackHome);
    m_march->BeginTime = now;
    m_march->EndTime = isHome ? now : now + way;
    const bool isPeaceful = kind == EnumFieldTaskKind::SquadSupport || kind == EnumFieldTaskKind::SquadReturn;
    if (isThere && !isHome) {
        if (!isPeaceful && !m_isGarrison && !m_march->AttackerSquads.empty()) Fight();
        const bool isRally = m_march->RallyType != static_cast<int>(EnumFieldTaskRally::Single);
        m_march->Description = isRally ? DescribeRally(Attacker()) : DescribeFights(m_march->DefenderID, m_fights);
        const bool hasTakenTower = m_hasWon && m_march->DefenderID == Siege::kTower;
        if ((m_isGarrison || hasTakenTower) && m_city.IsHeld(m_march->DefenderID)) StandGuard(now, way);
    }
    const auto told = m_march;
    auto* const built = m_hasTurned ? nullptr : OutpostOf(m_march->DefenderID);
    if (built) built->Status = static_cast<int>(EnumOutpostStatus::Active);
    const EnumCategory target = m_march->DefenderID.Category();
    const bool isPlunder = target == EnumCategory::IsleUser || target == EnumCategory::IsleOutpost;
    if (isHome) {
        Release(!m_hasWon || m_isForNothing ? 0
                : isPlunder                 ? kPlunder
                                            : kIronOfMonsters * LevelOfMonster(m_march->DefenderID));
    }
    return told;
}

answer::INFO_ASSET Trips::Iron() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Iron), .Value = m_iron};
}

void Trips::Release(std::int64_t iron) {
    m_iron += iron * m_fights;
    m_food += std::exchange(m_gathered, 0);
    for (auto& squad : m_squads.All()) {
        if (squad.FieldTaskID != m_march->GameObjID) continue;
        squad.FieldTaskID = ObjID();
        if (!Squads::IsWell(squad)) m_squads.Disband(squad);  // others may lead them meanwhile
    }
    static_cast<Trip&>(*this) = {};
    if (m_others.empty()) return;
    static_cast<Trip&>(*this) = std::move(m_others.back());
    m_others.pop_back();
}

}  // namespace peer
