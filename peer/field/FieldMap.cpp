/*
 * Holds the map around the player's base and answers what stands where. One table of neighbours is
 * shared by all maps and never changed; what belongs to the player, such as his position, outposts
 * and summoned monsters, lives in members. Lists and details are built from both on each call,
 * with the changing state of the besieged city and its tower taken from m_siege. Whatever places
 * something on a chosen cell asks the same search by cell first, so a new kind of object that
 * takes up ground has to be known there too.
 */
#include "peer/field/FieldMap.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "core/text/ByteText.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_ROLE.h"
#include "net/answer/INFO_SEARCH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/proto/GS_FIELD.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/field/Lairs.h"
#include "peer/field/Middle.h"
#include "peer/field/Muster.h"
#include "peer/field/Siege.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

// Player and base carry the same userID and differ by category and kind. Others can thus build the
// number of a base from a user alone.
FieldMap::FieldMap(std::int64_t userID, const Siege& siege, Squads& squads)
    : m_player(EnumCategory::User, 0, userID),
      m_base(EnumCategory::IsleUser, 1, userID),
      m_siege(siege),
      m_squads(squads) {}

// The numbered monsters among the neighbours use the kinds 1 to 4 and 6, which leaves this one to
// those that Summon() brings.
static constexpr std::uint64_t kRaidMonster = 5;
bool FieldMap::IsOfRaid(const ObjID& monster) {
    return monster.KIND() == kRaidMonster;
}

static std::int64_t NextSiege() {  // of the harbour, in seconds since 1970
    // Whole weeks since 1970 are counted and one is added, so the result always lies ahead. With
    // weeks of 604'800 seconds, second 1'000'000 falls into week 1 and gives 1'209'600. Exactly on
    // a boundary it is the following week, not the present moment.
    return (NowMS() / 1'000 / kWeekSeconds + 1) * kWeekSeconds;
}

// Objects of each kind, around the player's base.
static const std::vector<answer::INFO_SIMPLE_GAMEOBJECT>& Neighbours() {
    using enum EnumCategory;
    static const Person& neighbour = KnownPerson(kNeighbour);
    // Built once, at the first call, and then the same for every player, so nothing that depends
    // on a player or on the time may go in here. The cells are absolute and stay where they are
    // when the base moves. Numbers and cells must be unique, because the searches stop at the
    // first match.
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
        {FieldMap::kHarbour, 130, 84, answer::INFO_SIMPLE_DESC_CITY()},
        {Siege::kCity, 138, 72, answer::INFO_SIMPLE_DESC_CITY{.GuildID = kOldGuard}},  // its defenders
        {ObjID(CityTower, 1), 126, 86, answer::INFO_SIMPLE_DESC_CITY_TOWER{.OwnerCityID = FieldMap::kHarbour}},
        {Siege::kTower, 134, 74, answer::INFO_SIMPLE_DESC_CITY_TOWER{.GuildID = kOldGuard}}};
    return all;
}

// The bases of friends show the guild of the player, so they are updated along with him. Each
// entry of m_friends has to be described as a user's base, or std::get throws.
void FieldMap::Introduce(const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player) {
    m_self = player;
    for (auto& base : m_friends) {
        auto& described = std::get<answer::INFO_SIMPLE_DESC_ISLE_USER>(base.Description);
        described.GuildNick = player.GuildNick;
        described.GuildMark = player.GuildMark;
    }
}

int FieldMap::State() const {
    // The state is a set of bits and the enum gives the position of the bit, not its value:
    // position n becomes 1 << n.
    return m_isProtected ? 1 << static_cast<int>(FieldObjectState_EnumKIND::SHIELD_USER) : 0;
}

template <class Description>
Description FieldMap::DescribeBase() const {
    // One body serves the short and the detailed description of a base. Both types need these
    // fields in this order, as designated initializers must follow the order of declaration.
    return {.Name = m_self.Name,
            .LV = Level(),
            .State = State(),
            .GuildID = static_cast<std::int64_t>(m_self.GuildID.DatabaseID()),
            .GuildNick = m_self.GuildNick,
            .GuildMark = m_self.GuildMark};
}

// Made anew at each call, so it always shows the present position, level and shield. A copy kept
// by a caller is outdated after Move().
answer::INFO_GAMEOBJECT FieldMap::Base() const {
    return {.GameObjID = m_base,
            .OwnerID = m_player,
            .Pos_X = m_x,
            .Pos_Y = m_y,
            .Description = DescribeBase<answer::INFO_GAMEOBJECT_DESC_ISLE_USER>()};
}

bool FieldMap::IsHere(const ObjID& neighbour) const {
    constexpr EnumCategory kElsewhere[] = {EnumCategory::City, EnumCategory::CityTower, EnumCategory::Mine};
    // During a war the cities, towers and mines are left out; at other times everything is here.
    // It judges by category alone, so it also answers for numbers that do not exist.
    return !m_isAtWar || std::ranges::count(kElsewhere, neighbour.Category()) == 0;
}

// The detailed form of an object, as marches and windows need it.
static answer::INFO_GAMEOBJECT Detail(const answer::INFO_SIMPLE_GAMEOBJECT& object) {
    // Number and position are always filled, the owner only for outposts. Plain monsters, mines
    // and the besieged city get no description of their own here, so callers that need one set it
    // afterwards.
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
    } else if (object.GameObjID == FieldMap::kHarbour) {
        // The harbour is recognised by its number, since the besieged city has the same type of
        // description but takes its details from m_siege.
        detail.Description = answer::INFO_GAMEOBJECT_DESC_CITY{.LV = 1, .NextStartRealTime = NextSiege()};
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

// His own base comes first, then the cities. During a war IsHere() drops the cities and the base
// is all that remains.
std::vector<answer::INFO_GAMEOBJECT> FieldMap::AlwaysKnown() const {
    std::vector<answer::INFO_GAMEOBJECT> known{Base()};
    for (const auto& object : Neighbours()) {
        if (object.GameObjID.Category() != EnumCategory::City || !IsHere(object.GameObjID)) continue;
        known.push_back(Detail(object));
        if (object.GameObjID == Siege::kCity) known.back().Description = m_siege.Describe();
    }
    return known;
}

std::vector<answer::INFO_SIMPLE_GAMEOBJECT> FieldMap::InSight() const {
    // A copy is needed, because the entries are changed below and the table belongs to all
    // players.
    std::vector<answer::INFO_SIMPLE_GAMEOBJECT> objects = Neighbours();
    std::erase_if(objects, [this](const auto& object) { return !IsHere(object.GameObjID); });
    for (auto& object : objects) {
        // The date of the next siege is put in at each call. In the table it would stay at the
        // week of the first call.
        if (object.GameObjID == kHarbour)
            object.Description = answer::INFO_SIMPLE_DESC_CITY{.NextStartRealTime = NextSiege()};
        if (object.GameObjID == Siege::kCity) object.Description = m_siege.Show();
        if (object.GameObjID == Siege::kTower) object.Description = m_siege.ShowTower();
        auto* const mine = std::get_if<answer::INFO_SIMPLE_DESC_GEM_MINE>(&object.Description);
        // As long as no guild building stands, the mine stays without guild and harvest time. Then
        // the owner of the first building is shown as its holder.
        if (!mine || m_buildings.empty()) continue;
        mine->GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID());
        mine->HarvestTime = m_harvested;
    }
    objects.push_back({m_base, m_x, m_y, DescribeBase<answer::INFO_SIMPLE_DESC_ISLE_USER>()});
    // These are added after the filter above, so summoned monsters and friends stay in sight
    // during a war as well.
    for (const auto* const more : {&m_summoned, &m_friends}) objects.insert(objects.end(), more->begin(), more->end());
    for (const auto& building : m_buildings) {
        // Both lists store the detailed form and are cut down to the short one here. std::get
        // throws on another type, so each list must keep to its one kind of description.
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION>(building.Description);
        objects.push_back(
            {.GameObjID = building.GameObjID,
             .PosX = building.Pos_X,
             .PosY = building.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{
                 .LV = int{told.LV}, .GuildID = told.GuildID, .Status = int{told.Status}, .AreaFunction = 1}});
    }
    for (const auto& outpost : m_outposts) {
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost.Description);
        objects.push_back(
            {.GameObjID = outpost.GameObjID,
             .PosX = outpost.Pos_X,
             .PosY = outpost.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_ISLE_OUTPOST{
                 .Name = told.Name, .LV = int{told.LV}, .OwnerID = m_player, .Status = int{told.Status}}});
    }
    return objects;
}

// Each place is looked up among neighbours, buildings, outposts and the base in turn. Unknown or
// hidden numbers are passed over, and a number asked for twice is answered twice.
std::vector<answer::INFO_GAMEOBJECT> FieldMap::Describe(std::span<const ObjID> places) const {
    std::vector<answer::INFO_GAMEOBJECT> told;
    for (const ObjID& id : places) {
        if (!IsHere(id)) continue;
        const auto* const neighbour = Neighbour(id);
        const auto building = std::ranges::find(m_buildings, id, &answer::INFO_GAMEOBJECT::GameObjID);
        if (neighbour) told.push_back(Detail(*neighbour));
        // The city and the tower are rows of the table, so their detail has just been pushed and
        // back() is the right one. If a row were taken out of the table, this line would hit the
        // wrong entry.
        if (id == Siege::kCity) told.back().Description = m_siege.Describe();
        if (id == Siege::kTower) told.back().Description = m_siege.DescribeTower();
        if (neighbour && id.Category() == EnumCategory::Mine && !m_buildings.empty()) {
            told.back().Description = answer::INFO_GAMEOBJECT_DESC_GEM_MINE{
                .LV = 1,
                .HavestTime = m_harvested,
                .GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID()),
                .Pos = 1};
        }
        if (building != m_buildings.end()) told.push_back(*building);
        // Outposts and the base are not found by Neighbour(), so each has its own search and
        // cannot be told twice.
        if (const auto* const outpost = Outpost(id)) told.push_back(*outpost);
        if (id == m_base) told.push_back(Base());
    }
    return told;
}

// A new summons replaces the old monsters, which are gone before the new ones come. The result
// holds the new ones only, so a caller that has to report the old ones must call Vanish() himself
// first.
std::vector<answer::INFO_GAMEOBJECT> FieldMap::Summon(const ObjID& guild) {
    constexpr std::pair<int, int> kPlaces[] = {{122, 76}, {128, 77}};
    constexpr std::int64_t kHP = 1'000;
    Vanish();
    std::vector<answer::INFO_GAMEOBJECT> come;
    for (const auto& [x, y] : kPlaces) {
        const answer::INFO_SIMPLE_DESC_RAID_MONSTER raided{
            .HP = kHP, .HPMax = kHP, .RaidOwnerID = static_cast<std::int64_t>(guild.DatabaseID())};
        // The counter goes on over all summons, so a number is not used again: the first pair gets
        // 1'001 and 1'002, the next 1'003 and 1'004. An old number thus never hits a new monster.
        m_summoned.push_back({ObjID(EnumCategory::Monster, kRaidMonster, 1'000 + ++m_summons), x, y, raided});
        come.push_back(Detail(m_summoned.back()));
    }
    return come;
}

// Removes one monster, or all of them if the number is empty, and returns what was removed. An
// unknown number removes nothing and gives an empty list.
std::vector<answer::INFO_GAMEOBJECT> FieldMap::Vanish(const ObjID& monster) {
    std::vector<answer::INFO_GAMEOBJECT> gone;
    std::erase_if(m_summoned, [&](const auto& each) {
        if (!monster.IsEmpty() && each.GameObjID != monster) return false;
        // The detail is taken inside the test, while the entry is still intact; std::erase_if asks
        // once for each entry, so none is reported twice.
        gone.push_back(Detail(each));
        return true;
    });
    return gone;
}

// The titles are fixed and do not depend on the map. The number of a role joins its kind with the
// person's id, so two holders of one title would still differ.
std::vector<answer::INFO_ROLE> FieldMap::Titles() {
    constexpr int kGeneral = 9450, kWanted = 9453;  // rows of COMMON_ROLE_INFO
    const auto title = [](int kind, const Person& person) {
        return answer::INFO_ROLE{.RoleID = ObjID(EnumCategory::Role, kind, person.id),
                                 .AssignUser = true,
                                 .UserName = person.name,
                                 .Level = person.level,
                                 .BattlePower = person.power};
    };
    return {title(kGeneral, KnownPerson(kNeighbour)), title(kWanted, KnownPerson(kOutlaw))};
}

// Searches the shared table only, and both category and kind must match. His own outposts,
// summoned monsters and the bases of friends are not found this way.
std::vector<answer::INFO_SEARCH> FieldMap::Find(EnumCategory category, std::uint64_t kind) const {
    std::vector<answer::INFO_SEARCH> found;
    for (const auto& neighbour : Neighbours()) {
        const ObjID& id = neighbour.GameObjID;
        if (id.Category() != category || id.KIND() != kind) continue;
        found.push_back({.GameObjID = id, .PosX = int{neighbour.PosX}, .PosY = int{neighbour.PosY}});
    }
    return found;
}

// The pointer leads into m_outposts. Plan() and GiveUp() change that vector, so it must not be
// kept across them.
const answer::INFO_GAMEOBJECT* FieldMap::Outpost(const ObjID& id) const {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    return outpost == m_outposts.end() ? nullptr : &*outpost;
}

answer::INFO_GAMEOBJECT FieldMap::CampOf(const ObjID& start) const {
    const auto* const outpost = Outpost(start);
    // A number that is not one of his outposts means the base, so there is always a camp to start
    // from.
    return outpost ? *outpost : Base();
}

// The same search as Outpost(), but for changing the description in place. The pointer becomes
// invalid in the same way when outposts are added or given up.
answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST* FieldMap::OutpostOf(const ObjID& id) {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    return outpost == m_outposts.end() ? nullptr
                                       : &std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost->Description);
}

// Puts down an outpost that is not active yet; Build() completes it. The cell can differ from the
// one asked for when that is taken, so the caller should use the position in the result.
answer::INFO_GAMEOBJECT FieldMap::Plan(const proto::GS_FIELD_CREATE_OUTPOST_REQ& asked, std::int64_t now) {
    const auto [x, y] = FreeCell({asked.PosX(), asked.PosY()});
    // Numbers start above 100 because the neighbour's outpost has the same category and kind with
    // number 1. The counter does not go back when an outpost is given up, so the first is 101 and
    // no number returns.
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
    // The time of the order is kept under the number until the outpost is built or given up. An
    // entry in m_plans therefore means that it is still unfinished.
    m_plans[m_outposts.back().GameObjID] = now;
    return m_outposts.back();
}

// The plan is closed even if the outpost no longer exists; in that case nothing else happens.
void FieldMap::Build(const ObjID& id) {
    m_plans.erase(id);
    if (auto* const outpost = OutpostOf(id)) outpost->Status = static_cast<int>(EnumOutpostStatus::Active);
}

void FieldMap::Rename(const proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked) {
    if (auto* const outpost = OutpostOf(ObjID(asked.OutpostID()))) outpost->Name = Util::GetString(asked.Name());
}

void FieldMap::Raise(const ObjID& id) {
    auto* const outpost = OutpostOf(id);
    if (!outpost) return;
    outpost->LV = outpost->LV + 1;
    // The level has to be raised first, as the strength follows from it: from level 1 to 2 it
    // grows from 500 to 1'000. The outpost is also fully repaired by this.
    outpost->HP = outpost->HPMAX = outpost->LV * 500;
}

std::int64_t FieldMap::PriceOfOutpost(int level) {
    const auto row = SampleRowOf("COMMON_FIELD_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", level}});
    // The price is read from the row for this level. A level without a row costs 0, so the caller
    // has to check the highest level by other means.
    return row ? row->Value("Consumptions", "Resource.3") : 0;
}

int FieldMap::LevelOf(const ObjID& id) const {
    const auto* const outpost = Outpost(id);
    // Planned outposts begin at level 1, so 0 clearly says that the number is none of his
    // outposts.
    return outpost ? int{std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost->Description).LV} : 0;
}

// Removes the outpost with its plan, if it has one, and returns its last state. The number is
// still read after the erase, so id must not refer to the entry inside m_outposts.
std::optional<answer::INFO_GAMEOBJECT> FieldMap::GiveUp(const ObjID& id) {
    const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
    if (outpost == m_outposts.end()) return {};
    const auto gone = *outpost;
    m_outposts.erase(outpost);
    m_plans.erase(id);
    for (auto& squad : m_squads.All()) {
        // Without this the squads would be hosted at a place that no longer exists. They are back
        // at the base at once, without a march.
        if (squad.HostID == id) squad.HostID = m_base;
    }
    return gone;
}

answer::INFO_GAMEOBJECT FieldMap::Move(const proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked) {
    if (asked.IsleMoveType() == static_cast<int>(EnumFieldIsleMoveType::Random)) {
        MoveIntoTheBlue();
    } else {
        // His own base counts as an obstacle too: asking for the cell where he already is moves
        // him two cells to the right.
        const auto [x, y] = FreeCell({asked.TargetX(), asked.TargetY()});
        m_x = x, m_y = y;
    }
    return Base();
}

// The new place depends only on the old one, so that a replay of the player's requests leads there again.
void FieldMap::MoveIntoTheBlue() {
    // Both coordinates go into the seed: from (100, 50) it is 102'450. For y from 0 to 1'023 no
    // two places share a seed.
    std::mt19937 random(static_cast<unsigned>(m_x * 1024 + m_y));
    // Gives middle - 20 to middle + 20, since the remainder runs from 0 to 40. The standard fixes
    // the numbers of mt19937 but not those of its distributions, so a plain remainder keeps the
    // result the same everywhere.
    const auto near = [&](int middle) { return middle - 20 + static_cast<int>(random() % 41); };
    // The search starts at the old place, which is never free because the base itself stands
    // there. At least one new place is therefore drawn, with x from 100 to 140 and y from 60 to
    // 100.
    int x = m_x, y = m_y;
    constexpr int kRoom = 5;
    while (!IsFree(x, y, kRoom)) x = near(120), y = near(80);
    m_x = x, m_y = y;
}

static constexpr int kRoom = 2;  // cells between objects, so that a finger can hit each one
// Looks for the nearest columns first, to one side of the base only. From a base at (120, 80) it
// tries x from 122 to 131 and for each of them y from 82 to 91. The very first cell still has the
// base within its margin, so (122, 83) is the earliest that can be taken.
std::pair<int, int> FieldMap::FreeGround(const Lairs::Pawns& besides) const {
    constexpr int kFarthest = 12;
    // The pawns in besides are not known to At(), so the same distance is checked for them here.
    // One is in the way only if it is within two cells in both directions.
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
    // When all cells are refused, this corner is returned without a test, here (132, 92). The
    // caller always gets a place, but it may be crowded.
    return {m_x + kFarthest, m_y + kFarthest};
}

// Tests the whole square around the cell, the cell itself included: a room of 2 means 25 cells, a
// room of 5 means 121. Each one goes through all objects, so large rooms are costly.
bool FieldMap::IsFree(int x, int y, int room) const {
    for (int i = -room; i <= room; ++i) {
        for (int j = -room; j <= room; ++j) {
            if (!At(x + i, y + j).IsEmpty()) return false;
        }
    }
    return true;
}

// Only the cell itself has to be empty, not its surroundings. It goes to the right in steps of two
// and keeps the row: the mine at (117, 75) leads on to (119, 75). As the objects are finite, the
// loop comes to an end.
Cell FieldMap::FreeCell(Cell wanted) const {
    while (!At(wanted.x, wanted.y).IsEmpty()) wanted.x += kRoom;
    return wanted;
}

// An empty number means that the cell is free. Objects hidden during a war still hold their cells,
// so nothing is built where a city comes back. Summoned monsters are not looked at and block
// nothing.
ObjID FieldMap::At(int x, int y) const {
    if (x == m_x && y == m_y) return m_base;
    for (const auto* const all : {&Neighbours(), &m_friends}) {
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

// Covers the shared table, summoned monsters and friends; null stands for anything else, his own
// base included. A pointer to a summoned monster is only good until the next Summon() or Vanish().
const answer::INFO_SIMPLE_GAMEOBJECT* FieldMap::Neighbour(const ObjID& id) const {
    for (const auto* const all : {&Neighbours(), &m_summoned, &m_friends}) {
        const auto found = std::ranges::find(*all, id, &answer::INFO_SIMPLE_GAMEOBJECT::GameObjID);
        if (found != all->end()) return &*found;
    }
    return nullptr;
}

// Tells the bases of friends from the other neighbours, which Neighbour() finds just the same.
bool FieldMap::IsFriends(const ObjID& base) const {
    return std::ranges::count(m_friends, base, &answer::INFO_SIMPLE_GAMEOBJECT::GameObjID) > 0;
}

}  // namespace peer
