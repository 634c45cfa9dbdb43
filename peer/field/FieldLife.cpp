#include "peer/field/FieldLife.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>
#include <set>
#include <utility>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/answer/INFO_PATH.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_OBJID.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/request/GS_FIELD.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/field/Middle.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
static constexpr std::int64_t kIronOfMonsters = 300;                     // for each of their levels
static constexpr std::int64_t kGathering = 10'000, kMostGathered = 500;  // milliseconds; food
static constexpr std::uint64_t kRaidMonster = 5;
static constexpr int kAttackers = 1, kDefenders = 2;  // sides of a fight

static bool IsOfRaid(const ObjID& monster) {
    return monster.KIND() == kRaidMonster;
}

// Something of each kind, around the base.
static const std::vector<answer::INFO_SIMPLE_GAMEOBJECT>& Neighbours() {
    using enum EnumCategory;
    static const ObjID city(City, 1);
    static const Person& neighbour = KnownPerson(kNeighbour);
    static const std::vector<answer::INFO_SIMPLE_GAMEOBJECT> all{
        {ObjID(Monster, 1, 1), 124, 83, answer::INFO_SIMPLE_DESC_MONSTER()},
        {ObjID(Monster, 2, 2), 114, 76, answer::INFO_SIMPLE_DESC_MONSTER()},
        {ObjID(Monster, 3, 3), 128, 74, answer::INFO_SIMPLE_DESC_MONSTER()},
        {ObjID(Monster, 4, 4), 110, 87, answer::INFO_SIMPLE_DESC_MONSTER()},
        {ObjID(Monster, 6, 6), 121, 87, answer::INFO_SIMPLE_DESC_MONSTER()},
        {Muster::kTarget, Muster::kTargetX, Muster::kTargetY, answer::INFO_SIMPLE_DESC_MONSTER()},
        {ObjID(IsleUser, 1, 1), 113, 81,
         answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = neighbour.name, .LV = neighbour.level}},
        {ObjID(IsleOutpost, 1, 1), 126, 79,
         answer::INFO_SIMPLE_DESC_ISLE_OUTPOST{.Name = neighbour.Outpost(),
                                               .LV = 1,
                                               .OwnerID = ObjID(User, 0, neighbour.id),
                                               .Status = static_cast<int>(EnumOutpostStatus::Active)}},
        {ObjID(IsleResource, 1, 1), 118, 84,
         answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{.LV = 1,
                                                .Status = static_cast<int>(EnumIsleResourceState::StatusFree)}},
        {ObjID(Mine, 1, 1), 117, 75, answer::INFO_SIMPLE_DESC_GEM_MINE{.PositionKIND = 1}},
        {city, 130, 84, answer::INFO_SIMPLE_DESC_CITY{.NextStartRealTime = (std::time(nullptr) / kWeek + 1) * kWeek}},
        {Siege::kCity, 138, 72, answer::INFO_SIMPLE_DESC_CITY{.GuildID = kOldGuard}},  // who defend it
        {ObjID(CityTower, 1), 126, 86, answer::INFO_SIMPLE_DESC_CITY_TOWER{.OwnerCityID = city}},
        {Siege::kTower, 134, 74, answer::INFO_SIMPLE_DESC_CITY_TOWER{.GuildID = kOldGuard}}};
    return all;
}

FieldLife::FieldLife(std::int64_t userID)
    : m_player(EnumCategory::User, 0, userID), m_base(EnumCategory::IsleUser, 1, userID) {
    Welcome(1);
    Welcome(2);
    auto &ann = m_squads[0].Heroes[0], &bob = m_squads[1].Heroes[0];
    ann.LV = 3;
    bob.LV = 2;
    bob.AwakenLV = 5;  // with skills that can be enhanced
    Join(ObjID(EnumCategory::Soldier, 1, 60));
}
const answer::INFO_SQUAD& FieldLife::Welcome(int hero) {
    m_squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, hero),
                        .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero, hero),
                                    .LV = 1,
                                    .AwakenLV = 1,
                                    .SquadID = hero,
                                    .Equipments = Armoury::WornBy(hero),
                                    .CoreInfo = {{.Type = static_cast<int>(EnumCoreType::Officer)},
                                                 {.Type = static_cast<int>(EnumCoreType::Equipment)},
                                                 {.Type = static_cast<int>(EnumCoreType::Skill)}}}},
                        .HostID = m_base});
    return m_squads.back();
}

answer::INFO_HERO* FieldLife::HeroOf(const ObjID& id) {
    const auto squad = std::ranges::find(m_squads, id, [](const auto& each) { return each.Heroes[0].HeroID; });
    return squad == m_squads.end() ? nullptr : &squad->Heroes[0];
}

static bool IsWell(const answer::INFO_SQUAD& squad) {
    return squad.Heroes[0].OperationState == static_cast<int>(EnumHeroState::Usual);
}
answer::INFO_SQUAD* FieldLife::SquadOf(const ObjID& id) {
    const auto squad = std::ranges::find(m_squads, id, &answer::INFO_SQUAD::GameObjID);
    return squad == m_squads.end() ? nullptr : &*squad;
}

int FieldLife::State() const {
    return m_isProtected ? 1 << static_cast<int>(FieldObjectState_EnumKIND::SHIELD_USER) : 0;
}
template <class Description>
Description FieldLife::DescribeBase() const {
    return {.Name = m_self.Name,
            .LV = Level(),
            .State = State(),
            .GuildID = static_cast<std::int64_t>(m_self.GuildID.DatabaseID()),
            .GuildNick = m_self.GuildNick,
            .GuildMark = m_self.GuildMark};
}
answer::INFO_GAMEOBJECT FieldLife::Base() const {
    return {.GameObjID = m_base,
            .OwnerID = m_player,
            .Pos_X = m_x,
            .Pos_Y = m_y,
            .Description = DescribeBase<answer::INFO_GAMEOBJECT_DESC_ISLE_USER>()};
}

bool FieldLife::IsHere(const ObjID& neighbour) const {
    constexpr EnumCategory kElsewhere[] = {EnumCategory::City, EnumCategory::CityTower, EnumCategory::Mine};
    return !m_isAtWar || std::ranges::count(kElsewhere, neighbour.Category()) == 0;
}
answer::GS_FIELD_EYESIGHT_UPDATE_ACK FieldLife::See(const proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) const {
    answer::GS_FIELD_EYESIGHT_UPDATE_ACK seen{.ServerID = asked.ServerID(),
                                              .OnOff = asked.OnOff(),
                                              .PosX = asked.PosX(),
                                              .PosY = asked.PosY(),
                                              .EyesightLOD = asked.EyesightLOD()};
    for (const std::int64_t id : asked.FieldObjectSectorIDs()) {
        seen.FieldObjectSectorIDs.push_back(static_cast<std::uint64_t>(id));
    }
    for (const std::int64_t id : asked.FieldTaskSectorIDs()) {
        seen.FieldTaskSectorIDs.push_back(static_cast<std::uint64_t>(id));
    }
    answer::INFO_SIMPLE_GAMEOBJECTS objects{Neighbours()};
    std::erase_if(objects.SimpleGameObjects, [this](const auto& object) { return !IsHere(object.GameObjID); });
    for (auto& object : objects.SimpleGameObjects) {
        if (object.GameObjID == Siege::kCity) object.Description = m_city.Show();
        if (object.GameObjID == Siege::kTower) object.Description = m_city.ShowTower();
        auto* const resource = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&object.Description);
        if (resource && IsGatheredAt(object.GameObjID))
            resource->Status = static_cast<int>(EnumIsleResourceState::StatusUser);
        auto* const mine = std::get_if<answer::INFO_SIMPLE_DESC_GEM_MINE>(&object.Description);
        if (!mine || m_buildings.empty()) continue;
        mine->GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID());
        mine->HarvestTime = m_harvested;
    }
    objects.SimpleGameObjects.push_back({m_base, m_x, m_y, DescribeBase<answer::INFO_SIMPLE_DESC_ISLE_USER>()});
    for (const auto* const more : {&m_summoned, &m_muster.Bases()})
        objects.SimpleGameObjects.insert(objects.SimpleGameObjects.end(), more->begin(), more->end());
    for (const auto& building : m_buildings) {
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION>(building.Description);
        objects.SimpleGameObjects.push_back(
            {.GameObjID = building.GameObjID,
             .PosX = building.Pos_X,
             .PosY = building.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{
                 .LV = int{told.LV}, .GuildID = told.GuildID, .Status = int{told.Status}, .AreaFunction = 1}});
    }
    for (const auto& outpost : m_outposts) {
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost.Description);
        objects.SimpleGameObjects.push_back(
            {.GameObjID = outpost.GameObjID,
             .PosX = outpost.Pos_X,
             .PosY = outpost.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_ISLE_OUTPOST{
                 .Name = told.Name, .LV = int{told.LV}, .OwnerID = m_player, .Status = int{told.Status}}});
    }
    seen.CompSimpleGameObjects = ToBytes(objects);
    seen.FieldTasks = Marches();
    return seen;
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::Marches() const {
    std::vector<answer::INFO_FIELD_TASK> marches = m_supplies;
    if (m_march) marches.push_back(*m_march);
    for (const Trip& other : m_others) marches.push_back(*other.m_march);
    for (const auto* const other : {&m_revenge.March(), &m_muster.March()}) {
        if (*other) marches.push_back(**other);
    }
    return marches;
}
template <class Is>
void FieldLife::TurnTo(const Is& isIt) {
    if (m_march && isIt(*m_march)) return;
    const auto found = std::ranges::find_if(m_others, [&](const Trip& other) { return isIt(*other.m_march); });
    if (found != m_others.end()) std::swap(static_cast<Trip&>(*this), *found);
}

// What an order or a window wants to know of it.
static answer::INFO_GAMEOBJECT Detail(const answer::INFO_SIMPLE_GAMEOBJECT& object) {
    answer::INFO_GAMEOBJECT detail{.GameObjID = object.GameObjID, .Pos_X = int{object.PosX}, .Pos_Y = int{object.PosY}};
    if (const auto* const base = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&object.Description)) {
        detail.Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{
            .Name = base->Name, .LV = int{base->LV}, .GuildID = base->GuildID, .GuildNick = base->GuildNick};
    } else if (const auto* const outpost = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_OUTPOST>(&object.Description)) {
        detail.OwnerID = outpost->OwnerID;
        detail.Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{
            .Name = outpost->Name, .LV = int{outpost->LV}, .Status = int{outpost->Status}};
    } else if (const auto* const resource = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&object.Description)) {
        detail.Description = answer::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE{
            .LV = int{resource->LV}, .FieldResourceAmount = 1'000, .FieldResourceStatus = int{resource->Status}};
    } else if (const auto* const city = std::get_if<answer::INFO_SIMPLE_DESC_CITY>(&object.Description)) {
        detail.Description = answer::INFO_GAMEOBJECT_DESC_CITY{.LV = 1, .NextStartRealTime = city->NextStartRealTime};
    } else if (const auto* const raided = std::get_if<answer::INFO_SIMPLE_DESC_RAID_MONSTER>(&object.Description)) {
        detail.Description =
            answer::INFO_GAMEOBJECT_DESC_RAID_MONSTER{.LV = 3,
                                                      .HP = std::int64_t{raided->HP},
                                                      .HPMAX = std::int64_t{raided->HPMax},
                                                      .RaidOwnerID = std::int64_t{raided->RaidOwnerID}};
    } else if (const auto* const tower = std::get_if<answer::INFO_SIMPLE_DESC_CITY_TOWER>(&object.Description)) {
        detail.Description = answer::INFO_GAMEOBJECT_DESC_CITY_TOWER{.LV = 1, .CityID = tower->OwnerCityID};
    }
    return detail;
}
std::vector<answer::INFO_GAMEOBJECT> FieldLife::AlwaysKnown() const {
    std::vector<answer::INFO_GAMEOBJECT> known{Base()};
    for (const auto& object : Neighbours()) {
        if (object.GameObjID.Category() != EnumCategory::City || !IsHere(object.GameObjID)) continue;
        known.push_back(Detail(object));
        if (object.GameObjID == Siege::kCity) known.back().Description = m_city.Describe();
    }
    return known;
}
std::vector<answer::INFO_GAMEOBJECT> FieldLife::Describe(std::span<const ObjID> places) const {
    std::vector<answer::INFO_GAMEOBJECT> told;
    for (const ObjID& id : places) {
        if (!IsHere(id)) continue;
        const auto* const neighbour = Neighbour(id);
        const auto building = std::ranges::find(m_buildings, id, &answer::INFO_GAMEOBJECT::GameObjID);
        if (neighbour) told.push_back(Detail(*neighbour));
        if (id == Siege::kCity) told.back().Description = m_city.Describe();
        if (id == Siege::kTower) told.back().Description = m_city.DescribeTower();
        if (neighbour && id.Category() == EnumCategory::Mine && !m_buildings.empty()) {
            told.back().Description = answer::INFO_GAMEOBJECT_DESC_GEM_MINE{
                .LV = 1,
                .HavestTime = m_harvested,
                .GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID()),
                .Pos = 1};
        }
        if (IsGatheredAt(id)) {
            std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE>(told.back().Description).FieldResourceStatus =
                static_cast<int>(EnumIsleResourceState::StatusUser);
        }
        if (building != m_buildings.end()) told.push_back(*building);
        const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
        if (outpost != m_outposts.end()) told.push_back(*outpost);
        if (id == m_base) told.push_back(Base());
    }
    return told;
}

std::vector<answer::INFO_GAMEOBJECT> FieldLife::Summon(const ObjID& guild) {
    constexpr std::pair<int, int> kPlaces[] = {{122, 76}, {128, 77}};
    constexpr std::int64_t kHP = 1'000;
    Vanish();
    std::vector<answer::INFO_GAMEOBJECT> come;
    for (const auto& [x, y] : kPlaces) {
        const answer::INFO_SIMPLE_DESC_RAID_MONSTER raided{
            .HP = kHP, .HPMax = kHP, .RaidOwnerID = static_cast<std::int64_t>(guild.DatabaseID())};
        m_summoned.push_back({ObjID(EnumCategory::Monster, kRaidMonster, 1'000 + ++m_summons), x, y, raided});
        come.push_back(Detail(m_summoned.back()));
    }
    return come;
}
std::vector<answer::INFO_GAMEOBJECT> FieldLife::Vanish(const ObjID& monster) {
    std::vector<answer::INFO_GAMEOBJECT> gone;
    std::erase_if(m_summoned, [&](const auto& each) {
        if (!monster.IsEmpty() && each.GameObjID != monster) return false;
        gone.push_back(Detail(each));
        return true;
    });
    return gone;
}

std::vector<answer::INFO_ROLE> FieldLife::Titles() {
    constexpr int kGeneral = 9450, kWanted = 9453;  // of COMMON_ROLE_INFO
    const auto title = [](int kind, const Person& person) {
        return answer::INFO_ROLE{.RoleID = ObjID(EnumCategory::Role, kind, person.id),
                                 .AssignUser = true,
                                 .UserName = person.name,
                                 .Level = person.level,
                                 .BattlePower = person.power};
    };
    return {title(kGeneral, KnownPerson(kNeighbour)), title(kWanted, KnownPerson(kOutlaw))};
}
std::vector<answer::INFO_SEARCH> FieldLife::Find(EnumCategory category, std::uint64_t kind) const {
    std::vector<answer::INFO_SEARCH> found;
    for (const auto& neighbour : Neighbours()) {
        const ObjID& id = neighbour.GameObjID;
        if (id.Category() != category || id.KIND() != kind) continue;
        found.push_back({.GameObjID = id, .PosX = int{neighbour.PosX}, .PosY = int{neighbour.PosY}});
    }
    return found;
}

answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST* FieldLife::OutpostOf(const ObjID& id) {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    return outpost == m_outposts.end() ? nullptr
                                       : &std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost->Description);
}
answer::INFO_GAMEOBJECT FieldLife::Plan(const proto::GS_FIELD_CREATE_OUTPOST_REQ& asked) {
    const auto [x, y] = FreeCell({asked.PosX(), asked.PosY()});
    m_outposts.push_back(
        {.GameObjID = ObjID(EnumCategory::IsleOutpost, 1, 100 + ++m_planned),
         .OwnerID = m_player,
         .Pos_X = x,
         .Pos_Y = y,
         .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{.Name = Util::GetString(asked.Name()),
                                                                  .LV = 1,
                                                                  .Status = static_cast<int>(EnumOutpostStatus::None),
                                                                  .HP = 500,
                                                                  .HPMAX = 500,
                                                                  .Number = asked.DefalutNameNum()}});
    return m_outposts.back();
}
void FieldLife::Rename(const proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked) {
    if (auto* const outpost = OutpostOf(ObjID(asked.OutpostID()))) outpost->Name = Util::GetString(asked.Name());
}
void FieldLife::Raise(const ObjID& id) {
    auto* const outpost = OutpostOf(id);
    if (!outpost) return;
    outpost->LV = outpost->LV + 1;
    outpost->HP = outpost->HPMAX = outpost->LV * 500;
}
std::int64_t FieldLife::PriceOfOutpost(int level) {
    const auto row = SampleRowOf("COMMON_FIELD_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", level}});
    return row ? row->Value("Consumptions", "Resource.3") : 0;
}
int FieldLife::LevelOf(const ObjID& id) const {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    return outpost == m_outposts.end()
               ? 0
               : int{std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost->Description).LV};
}
std::optional<answer::INFO_GAMEOBJECT> FieldLife::GiveUp(const ObjID& id) {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    if (outpost == m_outposts.end()) return {};
    const auto gone = *outpost;
    m_outposts.erase(outpost);
    for (auto& squad : m_squads) {
        if (squad.HostID == id) squad.HostID = m_base;
    }
    return gone;
}

answer::INFO_GAMEOBJECT FieldLife::Move(const proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked) {
    if (asked.IsleMoveType() == static_cast<int>(EnumFieldIsleMoveType::Random)) {
        MoveIntoTheBlue();
    } else {
        const auto [x, y] = FreeCell({asked.TargetX(), asked.TargetY()});
        m_x = x, m_y = y;
    }
    return Base();
}
// Where to follows from where he was: whoever lives through it again gets there, too.
void FieldLife::MoveIntoTheBlue() {
    std::mt19937 random(static_cast<unsigned>(m_x * 1024 + m_y));
    const auto near = [&](int middle) { return middle - 20 + static_cast<int>(random() % 41); };
    int x = m_x, y = m_y;
    constexpr int kRoom = 5;
    while (!IsFree(x, y, kRoom)) x = near(120), y = near(80);
    m_x = x, m_y = y;
}
static constexpr int kRoom = 2;  // for a finger
std::pair<int, int> FieldLife::FreeGround(const Lairs::Pawns& besides) const {
    constexpr int kFarthest = 12;
    const auto isClear = [&](int x, int y) {
        return std::ranges::none_of(besides, [&](const auto& pawn) {
            return std::abs(pawn.PosX - x) <= kRoom && std::abs(pawn.PosY - y) <= kRoom;
        });
    };
    for (int x = m_x + kRoom; x < m_x + kFarthest; ++x) {
        for (int y = m_y + kRoom; y < m_y + kFarthest; ++y) {
            if (IsFree(x, y, kRoom) && isClear(x, y)) return {x, y};
        }
    }
    return {m_x + kFarthest, m_y + kFarthest};
}
bool FieldLife::IsFree(int x, int y, int room) const {
    for (int i = -room; i <= room; ++i) {
        for (int j = -room; j <= room; ++j) {
            if (!At(x + i, y + j).IsEmpty()) return false;
        }
    }
    return true;
}

Cell FieldLife::FreeCell(Cell wanted) const {
    while (!At(wanted.x, wanted.y).IsEmpty()) wanted.x += kRoom;
    return wanted;
}

static std::int64_t Soldier(int kind) {
    return static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, kind));
}
void FieldLife::Join(const ObjID& units) {
    const auto content = static_cast<std::int64_t>(units.ContentID());
    const int count = static_cast<int>(units.Value1());
    const auto isOfIt = [&](const answer::INFO_UNIT& unit) { return unit.ContentID == content; };
    const auto known = std::ranges::find_if(m_reserve, isOfIt);
    if (known != m_reserve.end()) {
        known->Count = known->Count + count;
    } else {
        m_reserve.push_back({.ContentID = content, .Count = count});
    }
}
bool FieldLife::Dismiss(const proto::GS_BUILDING_FIRE_REQ& asked) {
    const auto isIt = [&](const answer::INFO_UNIT& unit) { return unit.ContentID == asked.ContentID(); };
    const auto unit = std::ranges::find_if(m_reserve, isIt);
    if (unit == m_reserve.end() || asked.Count() < 1 || unit->Count < asked.Count()) return false;
    unit->Count = unit->Count - asked.Count();
    return true;
}

ObjID FieldLife::At(int x, int y) const {
    if (x == m_x && y == m_y) return m_base;
    for (const auto* const all : {&Neighbours(), &m_muster.Bases()}) {
        for (const auto& object : *all) {
            if (object.PosX == x && object.PosY == y) return object.GameObjID;
        }
    }
    for (const auto* const all : {&m_buildings, &m_outposts}) {
        for (const auto& object : *all) {
            if (object.Pos_X == x && object.Pos_Y == y) return object.GameObjID;
        }
    }
    return {};
}
int FieldLife::CountOf(int kind) const {
    const auto unit = std::ranges::find(m_reserve, Soldier(kind),
                                        [](const answer::INFO_UNIT& each) { return std::int64_t{each.ContentID}; });
    return unit == m_reserve.end() ? 0 : int{unit->Count};
}
std::vector<answer::INFO_UNIT> FieldLife::Promote(int kind, int count) {
    Join(ObjID(EnumCategory::Soldier, kind, -count));
    Join(ObjID(EnumCategory::Soldier, kind + 1, count));
    return {{.ContentID = Soldier(kind), .Count = CountOf(kind)},
            {.ContentID = Soldier(kind + 1), .Count = CountOf(kind + 1)}};
}

// They get what they ask for, as long as there is enough.
template <class Units>
void FieldLife::Fill(answer::INFO_SQUAD& squad, const Units& units) {
    for (const auto& unit : units) {
        const auto content = static_cast<std::int64_t>(ObjID(unit).ContentID());
        const auto free = std::ranges::find_if(m_reserve, [&](const auto& each) { return each.ContentID == content; });
        if (free == m_reserve.end()) continue;
        const int count = std::min(int{free->Count}, static_cast<int>(ObjID(unit).Value1()));
        if (count < 1) continue;
        const auto known =
            std::ranges::find_if(squad.Units, [&](const auto& each) { return each.ContentID == content; });
        if (known == squad.Units.end()) {
            squad.Units.push_back({.ContentID = content, .Count = count});
        } else {
            known->Count = known->Count + count;
        }
        free->Count = free->Count - count;
    }
}
void FieldLife::Disband(answer::INFO_SQUAD& squad) {
    for (const auto& unit : std::exchange(squad.Units, {}))
        Join(ObjID(unit.ContentID).ModValue1(static_cast<std::uint64_t>(int{unit.Count})));
}
// The client also asks for those who are out or wounded.
bool FieldLife::MayChange(const answer::INFO_SQUAD& squad) const {
    return IsWell(squad) && squad.FieldTaskID.IsEmpty();
}
answer::GS_SQUAD_AUTO_ACK FieldLife::Lead(const proto::GS_SQUAD_AUTO_REQ& asked) {
    for (const auto& wanted : asked.RegisterSquads()) {  // they may exchange units
        answer::INFO_SQUAD* const squad = SquadOf(ObjID(wanted.SquadID()));
        if (squad && MayChange(*squad)) Disband(*squad);
    }
    answer::GS_SQUAD_AUTO_ACK filled;  // without the others: these are to leave together
    for (const auto& wanted : asked.RegisterSquads()) {
        answer::INFO_SQUAD* const squad = SquadOf(ObjID(wanted.SquadID()));
        if (!squad) continue;
        if (MayChange(*squad)) Fill(*squad, wanted.SquadUnits());
        filled.Squads.push_back(*squad);
    }
    filled.Units = m_reserve;
    return filled;
}
answer::GS_SQUAD_REGISTER_ACK FieldLife::Lead(const proto::GS_SQUAD_REGISTER_REQ& asked) {
    if (answer::INFO_SQUAD* const squad = SquadOf(ObjID(asked.SquadID()))) Fill(*squad, asked.SquadUnits());
    return {.Squads = m_squads, .Units = m_reserve};
}
answer::GS_SQUAD_UNREGISTER_ACK FieldLife::Relieve(const proto::GS_SQUAD_UNREGISTER_REQ& asked) {
    answer::INFO_SQUAD* const squad = SquadOf(ObjID(asked.SquadID()));
    for (const auto& unit : asked.SquadUnits()) {
        if (!squad) break;
        const ObjID id(unit);
        const auto content = static_cast<std::int64_t>(id.ContentID());
        for (auto& led : squad->Units) {
            if (led.ContentID != content) continue;
            const int count = std::clamp(static_cast<int>(id.Value1()), 0, int{led.Count});
            led.Count = led.Count - count;
            Join(id.ModValue1(static_cast<std::uint64_t>(count)));
        }
        std::erase_if(squad->Units, [](const auto& led) { return led.Count == 0; });
    }
    return {.Squads = m_squads, .Units = m_reserve};
}

answer::GS_SQUAD_DEFENCE_ACK FieldLife::Defend(const proto::GS_SQUAD_DEFENCE_REQ& asked) {
    for (const auto& slot : asked.RegisterSquads()) {
        if (answer::INFO_SQUAD* const squad = SquadOf(ObjID(slot.SquadID()))) squad->DefensiveSlot = slot.SlotNum();
    }
    return {.Squads = m_squads};
}
// His marches get further only when he looks in, but who must be back by then is. A rally hasn't left yet.
bool FieldLife::IsBack(const Trip& trip, std::int64_t now) const {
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
std::vector<answer::INFO_SQUAD> FieldLife::Defenders(std::int64_t now) const {
    constexpr std::size_t kPlaces = 2;  // as the hero camp has them
    std::vector<answer::INFO_SQUAD> home = m_squads;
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
answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT FieldLife::Attacker() const {
    auto attacker = m_self;
    attacker.BattlePower = m_march->BattlePower;
    return attacker;
}
answer::INFO_FIELD_TASK_BASE_CLIENT FieldLife::Sides(const ObjID& target) const {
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
std::vector<std::uint8_t> FieldLife::DescribeFights(const ObjID& target, int done) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(target);
    const int many = m_fights > 1 ? m_fights : 0;  // told, too, since the client keeps what it knew of more
    description.RelayActionInfo = {{.CurRelayCount = done, .MaxRelayAction = many}};
    return ToBytes(description);
}
static std::int64_t RallyWait(int choice) {  // as COMMON_CONST_INFO has them
    constexpr std::int64_t kMinutes[] = {5, 10, 30, 60};
    return kMinutes[std::clamp(choice - 1, 0, 3)] * 60 * 1000;
}
const answer::INFO_SIMPLE_GAMEOBJECT* FieldLife::Neighbour(const ObjID& id) const {
    for (const auto* const all : {&Neighbours(), &m_summoned, &m_muster.Bases()}) {
        const auto found = std::ranges::find(*all, id, &answer::INFO_SIMPLE_GAMEOBJECT::GameObjID);
        if (found != all->end()) return &*found;
    }
    return nullptr;
}
answer::INFO_GAMEOBJECT FieldLife::CampOf(const ObjID& start) const {
    const auto outpost = std::ranges::find(m_outposts, start, &answer::INFO_GAMEOBJECT::GameObjID);
    return outpost == m_outposts.end() ? Base() : *outpost;
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::Depart(const proto::GS_FIELD_TASK_CREATE_REQ& asked, const Help& help,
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
        const auto* const squad = SquadOf(id);
        return squad && squad->FieldTaskID.IsEmpty() && IsWell(*squad);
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
        SquadOf(ObjID(wanted))->FieldTaskID = id;
        leaving.push_back(*SquadOf(ObjID(wanted)));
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
answer::INFO_FIELD_TASK FieldLife::Weaken(const answer::INFO_SQUAD& squad) {
    SquadOf(squad.GameObjID)->Units = squad.Units;
    *std::ranges::find(m_march->AttackerSquads, squad.GameObjID, &answer::INFO_SQUAD::GameObjID) = squad;
    m_march->BattlePower = PowerInFight(m_march->AttackerSquads, m_help);
    m_march->Description = DescribeFights(m_march->DefenderID, 0);
    return *m_march;
}

// A rally

static bool IsWaiting(const std::optional<answer::INFO_FIELD_TASK>& march) {
    return march && march->State == static_cast<int>(EnumFieldTaskState::WaitRally);
}
static bool IsLed(const std::optional<answer::INFO_FIELD_TASK>& march) {  // by the player
    return IsWaiting(march) && march->RallyType == static_cast<int>(EnumFieldTaskRally::RallyLeader);
}
void FieldLife::TurnToRally() {
    TurnTo([](const auto& march) { return IsLed(march); });
}
std::vector<std::uint8_t> FieldLife::DescribeRally(const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(m_march->DefenderID);
    description.Attacker = {member};
    description.Attacker[0].GuildID = m_self.GuildID;
    const bool isLed = m_rally.IsEmpty();
    description.RallyInfo = {{.LeaderID = isLed ? m_player : ObjID(EnumCategory::User, 0, m_joined),
                              .SquadCount = static_cast<int>(m_march->AttackerSquads.size()),
                              .LeaderFieldTaskID = isLed ? m_march->GameObjID : m_rally}};
    return ToBytes(description);
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::Join(std::int64_t now) {
    constexpr std::int64_t kOnTheWay = 3'000;
    TurnToRally();
    if (m_ally == 0 || !IsLed(m_march) || m_friend || now < m_march->BeginTime + kOnTheWay) return {};
    const Person& ally = KnownPerson(m_ally);
    m_friend = m_march;
    m_friend->GameObjID = ObjID(EnumCategory::FieldTask, m_march->GameObjID.KIND(), 1'000 + m_marches);
    m_friend->OwnerID = ObjID(EnumCategory::User, 0, ally.id);
    m_friend->RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember);
    m_friend->AttackerSquads = {TroopOf(ally, kSoldiersOfAlly)};
    m_friend->BattlePower = PowerInFight(m_friend->AttackerSquads, m_help);
    m_friend->Description = DescribeRally({.Name = ally.name,
                                           .Level = ally.level,
                                           .ObjectLevel = ally.level,
                                           .BattlePower = m_friend->BattlePower,
                                           .HomeServer = int{m_self.HomeServer}});
    return m_friend;
}
answer::GS_FIELD_TASK_RALLY_INFO_ACK FieldLife::Rally(const ObjID& wanted, int castleLevel) {
    TurnTo([&](const auto& march) { return march.GameObjID == wanted; });
    const auto* const target = m_march ? Neighbour(m_march->DefenderID) : nullptr;
    const auto* const base = target ? std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&target->Description) : nullptr;
    answer::GS_FIELD_TASK_RALLY_INFO_ACK rally{.EnemyLV = base ? int{base->LV} : 1};
    const auto add = [&](const std::optional<answer::INFO_FIELD_TASK>& march, const request::Bytes& name, int level,
                         const Help& help) {
        if (!march) return;
        rally.Members.push_back({.UserID = static_cast<std::int64_t>(march->OwnerID.DatabaseID()),
                                 .Name = name,
                                 .Level = level,
                                 .BattlePower = PowerInFight(march->AttackerSquads, help),
                                 .Capacity = 5,
                                 .RallyCombatOrder = static_cast<int>(rally.Members.size()),
                                 .FieldTaskInfo = *march});
    };
    const auto addFriend = [&] {
        if (!m_friend) return;
        const Person& ally = KnownPerson(static_cast<std::int64_t>(m_friend->OwnerID.DatabaseID()));
        add(m_friend, ally.name, ally.level, m_help);
    };
    const auto& caller = m_muster.March();
    const bool isCallers = caller && (wanted == caller->GameObjID || m_rally == caller->GameObjID);
    if (isCallers) {
        const Person& person = KnownPerson(m_muster.Friend());
        add(caller, person.name, person.level, {});
        TurnTo([&](const auto& march) { return march.RallyType == static_cast<int>(EnumFieldTaskRally::RallyMember); });
        if (m_rally != caller->GameObjID) return rally;
    }
    if (m_isFriendFirst) addFriend();
    add(m_march, m_self.Name, castleLevel, m_help);
    if (!m_isFriendFirst) addFriend();
    return rally;
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::SendHome(const ObjID& march, std::int64_t now) {
    TurnToRally();
    if (!m_friend || m_friend->GameObjID != march) return {};
    answer::INFO_FIELD_TASK gone = *std::exchange(m_friend, {});
    gone.State = static_cast<int>(EnumFieldTaskState::Finish);
    gone.EndTime = now;
    m_march->BeginTime = now;  // who may come again
    return {std::move(gone)};
}
bool FieldLife::SwapOrder() {
    TurnToRally();
    m_isFriendFirst = !m_isFriendFirst;
    return m_friend.has_value();
}
answer::INFO_FIELD_TASK FieldLife::Carry(const proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now) {
    constexpr int kX = 122, kY = 73;  // where members live, beside their headquarters
    constexpr std::int64_t kWay = 10'000;
    const std::int64_t receiver = asked.ReceiverID().empty() ? m_ally : asked.ReceiverID()[0];
    answer::INFO_FIELD_TASK_BASE_CLIENT description{.Attacker = {m_self}, .Defender = {{}}};
    description.TransportInfo = {{.SupportAssetKIND = asked.SupportType()}};
    for (const ObjID asset : asked.SupportAsset()) description.TransportInfo[0].Assets.push_back(asset);
    return m_supplies.emplace_back(
        answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Transport, ++m_marches),
                                .OwnerID = m_player,
                                .State = static_cast<int>(EnumFieldTaskState::GoToTarget),
                                .AttackerID = m_base,
                                .DefenderID = ObjID(EnumCategory::IsleUser, 1, receiver),
                                .BeginTime = now,
                                .EndTime = now + kWay,
                                .Path = answer::INFO_PATH{.PathBegin = Middle(m_x, m_y), .PathEnd = Middle(kX, kY)},
                                .PosBegin = answer::INFO_POINT{m_x, m_y},
                                .PosTarget = answer::INFO_POINT{kX, kY},
                                .Description = ToBytes(description)});
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::Arrive(std::int64_t now) {
    const auto there = std::ranges::find_if(m_supplies, [&](const auto& march) { return now >= march.EndTime; });
    if (there == m_supplies.end()) return {};
    answer::INFO_FIELD_TASK arrived = std::move(*there);
    m_supplies.erase(there);
    arrived.State = static_cast<int>(EnumFieldTaskState::Finish);
    return arrived;
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::Hurry(const ObjID& march, std::int64_t now) {
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    if (!m_march || m_march->GameObjID != march || IsWaiting(m_march) || now >= m_march->EndTime) return {};
    const std::int64_t saved = (m_march->EndTime - now) / 2;
    m_march->BeginTime = m_march->BeginTime - saved;  // so that he is as far as he would have been then
    m_march->EndTime = m_march->EndTime - saved;
    return m_march;
}
bool FieldLife::IsRallyDue(std::int64_t now) {
    TurnToRally();
    return IsLed(m_march) && m_friend && (m_isImpatient || now >= m_march->EndTime);
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::StartRally(std::int64_t now) {
    TurnToRally();
    if (!IsLed(m_march) || !m_friend) return {};
    m_joined = static_cast<std::int64_t>(m_friend->OwnerID.DatabaseID());
    constexpr std::int64_t kWay = 4'000;
    for (auto& squad : m_march->AttackerSquads)
        squad.Units = SquadOf(squad.GameObjID)->Units;  // some may have fallen at home
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToTarget);
    m_march->BeginTime = now;
    m_march->EndTime = now + kWay;
    answer::INFO_FIELD_TASK joined = *m_friend;  // from here on it is one march
    joined.State = static_cast<int>(EnumFieldTaskState::Finish);
    joined.EndTime = now;
    m_friend.reset();
    return {*m_march, std::move(joined)};
}

// The joint attack of a friend

const Trip* FieldLife::Meeting() const {
    const auto isIt = [](const Trip& trip) {
        const int state = trip.m_march ? int{trip.m_march->State} : 0;
        return !trip.m_rally.IsEmpty() && (state == static_cast<int>(EnumFieldTaskState::GoToRallyPoint) ||
                                           state == static_cast<int>(EnumFieldTaskState::WaitRally));
    };
    if (isIt(*this)) return this;
    const auto found = std::ranges::find_if(m_others, isIt);
    return found == m_others.end() ? nullptr : &*found;
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::GoAlong(const proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked,
                                                          const Help& help, std::int64_t now) {
    const ObjID rally(asked.LeaderFieldTaskID());
    if (!m_muster.IsCalling() || m_muster.March()->GameObjID != rally || Meeting()) return {};
    const auto order =
        ToBytes(request::GS_FIELD_TASK_CREATE_REQ{.BaseCampID = ObjID(asked.BaseCampID()),
                                                  .TargetObjID = m_muster.Home(),
                                                  .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                  .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                  .Squads = {asked.Squads().begin(), asked.Squads().end()}});
    if (!Depart(*Open<proto::GS_FIELD_TASK_CREATE_REQ>(order), help, now)) return {};
    m_rally = rally;
    m_joined = m_muster.Friend();
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToRallyPoint);
    m_march->FinalTargetID = Muster::kTarget;
    m_march->Description = DescribeRally(Attacker());
    return m_march;
}
std::optional<std::int64_t> FieldLife::FriendsNext(std::int64_t now) const {
    const Trip* const meeting = Meeting();
    if (!meeting) return m_muster.Due(now, {});
    return m_muster.Due(now, IsWaiting(meeting->m_march) ? meeting->m_march->BeginTime : meeting->m_march->EndTime);
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::FollowFriend(std::int64_t now) {
    const Trip* const meeting = Meeting();
    const bool hasCome = meeting && (IsWaiting(meeting->m_march) || now >= meeting->m_march->EndTime);
    const int squads = hasCome ? static_cast<int>(meeting->m_march->AttackerSquads.size()) : 0;
    std::vector<answer::INFO_FIELD_TASK> changed{m_muster.GoOn(now, squads)};
    if (!meeting) return changed;
    if (!hasCome) {
        for (auto& late : Recall(meeting->m_march->GameObjID, now)) changed.push_back(std::move(late));
        return changed;
    }
    TurnTo([id = meeting->m_march->GameObjID](const auto& march) { return march.GameObjID == id; });
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToTarget);
    m_march->DefenderID = Muster::kTarget;
    m_march->BeginTime = changed[0].BeginTime;
    m_march->EndTime = changed[0].EndTime;
    m_march->Path = changed[0].Path;
    m_march->PosBegin = changed[0].PosBegin;
    m_march->PosTarget = changed[0].PosTarget;
    m_march->Description = DescribeRally(Attacker());
    changed.push_back(*m_march);
    return changed;
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::Meet(std::int64_t friendID, std::int64_t now) {
    std::vector<answer::INFO_FIELD_TASK> changed;
    if (m_muster.March()) {
        changed.push_back(*m_muster.March());
        changed[0].State = static_cast<int>(EnumFieldTaskState::Finish);
        changed[0].EndTime = now;
    }
    if (const Trip* const meeting = Meeting()) {
        for (auto& back : Recall(meeting->m_march->GameObjID, now)) changed.push_back(std::move(back));
    }
    for (auto& squad : m_squads) {
        if (squad.HostID == m_muster.Home()) squad.HostID = m_base;
    }
    m_muster.Meet(friendID, m_self, FreeCell(Muster::kHome), now);
    return changed;
}

// What he does with marches that are out

const Trip* FieldLife::Find(const ObjID& march) const {
    const auto isIt = [&](const Trip& trip) { return trip.m_march && trip.m_march->GameObjID == march; };
    if (isIt(*this)) return this;
    const auto found = std::ranges::find_if(m_others, isIt);
    return found == m_others.end() ? nullptr : &*found;
}
static bool IsInBattle(const std::optional<answer::INFO_FIELD_TASK>& march) {
    return march && march->State == static_cast<int>(EnumFieldTaskState::BattleThreadWait);
}
bool FieldLife::IsFighting(const ObjID& march) const {
    const Trip* const trip = Find(march);
    return trip && IsInBattle(trip->m_march);
}
bool FieldLife::WillWin(const ObjID& march) const {
    return IsStrongEnough(*Find(march));
}
bool FieldLife::WillBeNarrow(const ObjID& march) const {
    constexpr double kEven = 1.1;  // the client says so before, and that it costs soldiers
    const Trip& trip = *Find(march);
    const bool isHunt = trip.m_march->DefenderID.Category() == EnumCategory::Monster;
    return isHunt && IsStrongEnough(trip) && !IsStrongEnough(trip, kEven);
}
double FieldLife::LostByWinner(const ObjID& march) const {
    const Trip& trip = *Find(march);
    return peer::LostByWinner(PowerOf(trip), GarrisonOf(trip.m_march->DefenderID).power);
}
const std::vector<answer::INFO_SQUAD>& FieldLife::SquadsOf(const ObjID& march) const {
    return Find(march)->m_march->AttackerSquads;
}
std::vector<std::uint8_t> FieldLife::DescribeBattle(EnumBattleEngageState engaged) const {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(m_march->DefenderID);
    description.BattleEngageState = static_cast<int>(engaged);
    return ToBytes(description);
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::TakeOver(const ObjID& march, std::int64_t now) {
    constexpr std::int64_t kLongest = 2 * 60 * 1'000;  // he may have left the game
    if (!IsFighting(march)) return {};
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    m_march->EndTime = now + kLongest;
    m_march->Description = DescribeBattle(EnumBattleEngageState::Engage);
    m_isTakenOver = true;
    return m_march;
}
void FieldLife::OfferFights() {
    for (const auto& march : Marches()) {
        if (!IsFighting(march.GameObjID)) continue;
        TurnTo([&](const auto& each) { return each.GameObjID == march.GameObjID; });
        m_march->Description = DescribeBattle(EnumBattleEngageState::WaitEngage);
    }
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::RenameMarches() {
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
void FieldLife::EndFight(const ObjID& march, std::int64_t now) {
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    m_march->EndTime = now;
    m_isSeen = true;
}
int FieldLife::FightOnce(const ObjID& march) {
    const Trip* const trip = Find(march);
    if (!trip || trip->m_march->State != static_cast<int>(EnumFieldTaskState::GoToTarget) || trip->m_fights == 1)
        return 0;
    TurnTo([&](const auto& each) { return each.GameObjID == march; });
    const int wanted = std::exchange(m_fights, 1);
    m_march->Description = DescribeFights(m_march->DefenderID, 0);
    return wanted;
}
answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK FieldLife::Helpers(const ObjID& place, const Help& help) const {
    answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK helpers{.TargetCapacity = 5};
    const auto add = [&](const std::vector<answer::INFO_SQUAD>& squads, std::int64_t begin, std::int64_t end) {
        if (squads.empty()) return;
        helpers.Members.push_back({.UserID = static_cast<std::int64_t>(m_player.DatabaseID()),
                                   .BeginTime = begin,
                                   .EndTime = end,
                                   .Name = m_self.Name,
                                   .BattlePower = PowerInFight(squads, help),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_base,
                                   .SquadDatas = squads,
                                   .LV = Level()});
    };
    std::vector<answer::INFO_SQUAD> there;
    std::ranges::copy_if(m_squads, std::back_inserter(there), [&](const auto& squad) {
        return place != m_base && squad.HostID == place && squad.FieldTaskID.IsEmpty();
    });
    add(there, 0, 0);
    if (const auto friends = m_muster.Helpers(); place == m_base && !friends.empty()) {
        const Person& person = KnownPerson(m_muster.Friend());
        helpers.Members.push_back({.UserID = person.id,
                                   .Name = person.name,
                                   .BattlePower = TroopPower(friends),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_muster.Home(),
                                   .SquadDatas = friends,
                                   .LV = person.level});
    }
    for (const auto& march : Marches()) {
        const bool isHelp = march.GameObjID.KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::SquadSupport);
        if (isHelp && march.DefenderID == place) add(march.AttackerSquads, march.BeginTime, march.EndTime);
    }
    return helpers;
}

std::vector<answer::INFO_FIELD_TASK> FieldLife::Recall(const ObjID& march, std::int64_t now) {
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

// What they do there, instead of a fight

bool FieldLife::IsGathering() const {
    return m_march && m_march->State == static_cast<int>(EnumFieldTaskState::CollectResource);
}
bool FieldLife::IsOnGuard() const {
    return m_march && m_march->State == static_cast<int>(EnumFieldTaskState::CityWait);
}
bool FieldLife::IsGatheredAt(const ObjID& place) const {
    return std::ranges::any_of(Marches(), [&](const auto& march) {
        return march.DefenderID == place && march.State == static_cast<int>(EnumFieldTaskState::CollectResource);
    });
}
std::int64_t FieldLife::Load() const {  // of the heroes who are out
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
void FieldLife::Gather(std::int64_t now) {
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
std::int64_t FieldLife::WayHome() {  // from where he has got to with a friend
    const auto camp = CampOf(m_march->AttackerID);
    const answer::INFO_POINT there = *m_march->PosTarget.Get();
    return SendAlong(*m_march, {camp.Pos_X, camp.Pos_Y}, {there.X, there.Y});
}
void FieldLife::StandGuard(std::int64_t now, std::int64_t way) {  // while the siege goes on
    m_isGarrison = true;
    m_way = way;
    m_march->State = static_cast<int>(EnumFieldTaskState::CityWait);
    m_march->BeginTime = now;
    m_march->EndTime = EndOfSiege();
    m_city.Station();
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::LeaveCity(std::int64_t now) {
    std::vector<answer::INFO_FIELD_TASK> changed;
    for (const auto& march : Marches()) {
        if (march.State != static_cast<int>(EnumFieldTaskState::CityWait)) continue;
        for (auto& back : Recall(march.GameObjID, now)) changed.push_back(std::move(back));
    }
    return changed;
}
void FieldLife::Station(const ObjID& host) {
    for (auto& squad : m_squads) {
        if (squad.FieldTaskID == m_march->GameObjID) squad.HostID = host;
    }
}

static std::int64_t LevelOfMonster(const ObjID& id) {  // 1 for others, and for those of raids
    const auto row = IsOfRaid(id) ? std::nullopt : MonsterRow(id);
    return row ? row->Number("Level") : 1;
}

static std::vector<answer::INFO_SQUAD> AllOf(const Trip& trip) {
    auto squads = trip.m_march->AttackerSquads;
    if (trip.m_joined != 0) squads.push_back(TroopOf(KnownPerson(trip.m_joined), kSoldiersOfAlly));
    return squads;
}
std::int64_t FieldLife::PowerOf(const Trip& trip) const {
    const bool isMonster = trip.m_march->DefenderID.Category() == EnumCategory::Monster;
    return isMonster ? SoldiersPower(AllOf(trip), m_armoury) : TroopPower(AllOf(trip));
}
bool FieldLife::IsStrongEnough(const Trip& trip, double times) const {
    const ObjID& target = trip.m_march->DefenderID;
    const std::int64_t whole = GarrisonOf(target).power;
    const std::int64_t theirs =
        target == Siege::kCity && m_city.IsUnderFire() ? whole * (10'000 - Siege::kDamage) / 10'000 : whole;
    // Which takes a tenth, as COMMON_CONST_INFO has it.
    const bool isStudied = target.ContentID() == m_studied.ContentID();
    const auto left = static_cast<double>(isStudied ? theirs * 9 / 10 : theirs);
    return Wins(PowerOf(trip), HelpFor(AllOf(trip), trip.m_help), static_cast<std::int64_t>(left * times));
}
void FieldLife::Fight() {
    const bool isOfCity = m_march->DefenderID == Siege::kCity, isOfTower = m_march->DefenderID == Siege::kTower;
    if ((isOfCity && !m_city.IsFoughtFor()) || (isOfTower && !m_city.IsTowerFoughtFor())) {  // nobody is left to fight
        m_hasTurned = true;
        return;
    }
    m_hasWon = IsStrongEnough(*this);
    m_hasLost = !m_hasWon;
    m_narrowWins = WillBeNarrow(m_march->GameObjID) ? m_fights : 0;
    if (m_narrowWins > 0) Bury(m_march->AttackerSquads, m_narrowWins);
    if (m_hasWon && m_isTakenOver) m_won = m_march->GameObjID;
    if (m_hasWon && isOfCity) m_city.Take();
    for (Trip& other : m_others) {  // it may be over sooner now
        if (other.m_march->State == static_cast<int>(EnumFieldTaskState::CityWait))
            other.m_march->EndTime = std::min(std::int64_t{other.m_march->EndTime}, EndOfSiege());
    }
    if (m_hasWon && isOfTower) m_city.TakeTower();
    if (!m_hasLost) return;
    m_fights = 1;  // of those that he wanted
    Bury(m_march->AttackerSquads);
    // Before such a fight the client says that they are much stronger.
    const bool isWarned = m_march->DefenderID.Category() == EnumCategory::Monster && !IsOfRaid(m_march->DefenderID);
    if (isWarned && !IsStrongEnough(*this, 0.5)) Wound(m_march->AttackerSquads[0]);
}
void FieldLife::Wound(answer::INFO_SQUAD& beaten) {
    constexpr int kLeft = 2;  // who can go on
    if (std::ranges::count_if(m_squads, IsWell) <= kLeft) return;
    for (auto* const squad : {SquadOf(beaten.GameObjID), &beaten})
        squad->Heroes[0].OperationState = static_cast<int>(EnumHeroState::Wounded);
    m_wounded.push_back(beaten.Heroes[0].HeroID);
}
void FieldLife::Heal(const ObjID& hero) {
    HeroOf(hero)->OperationState = static_cast<int>(EnumHeroState::Usual);
}
bool FieldLife::Refill(const proto::INFO_HERO_HEAL& healed) {
    answer::INFO_SQUAD* const squad = SquadOf(ObjID(healed.SquadID()));
    if (!squad) return false;
    Disband(*squad);  // the client names all whom he shall lead
    Fill(*squad, healed.RegisterSquads());
    return !squad->Units.empty();
}
void FieldLife::Bury(const std::vector<answer::INFO_SQUAD>& fought, int narrowWins) {
    for (const auto& squad : fought) {
        for (auto& unit : SquadOf(squad.GameObjID)->Units) {
            const int fallen = Fallen(unit.Count, narrowWins);
            unit.Count = unit.Count - fallen;
            if (const ObjID id(unit.ContentID); fallen > 0 && Barrack::IsRepaired(id))
                m_damaged.push_back(id.ModValue1(static_cast<std::uint64_t>(fallen)));
        }
    }
}

// There, and back again: who is beaten on this server runs away, and leaves some iron behind.
std::optional<answer::INFO_FIELD_TASK> FieldLife::GoOn(std::int64_t now) {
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
answer::INFO_ASSET FieldLife::Iron() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Iron), .Value = m_iron};
}
void FieldLife::Release(std::int64_t iron) {
    m_iron += iron * m_fights;
    m_food += std::exchange(m_gathered, 0);
    for (auto& squad : m_squads) {
        if (squad.FieldTaskID != m_march->GameObjID) continue;
        squad.FieldTaskID = ObjID();
        if (!IsWell(squad)) Disband(squad);  // others may lead them meanwhile
    }
    static_cast<Trip&>(*this) = {};
    if (m_others.empty()) return;
    static_cast<Trip&>(*this) = std::move(m_others.back());
    m_others.pop_back();
}

}  // namespace peer
