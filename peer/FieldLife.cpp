/*
 * Plays one player's part of the field: his base, two squads, a reserve of riflemen, buildings and
 * at most one march. Lead shares the riflemen out, Depart sends squads to a monster, and repeated
 * calls of GoOn take the march there, back and to its end, when Release frees the squads and adds
 * iron. See and Marches report the state as it stands. The time comes from the caller, in
 * milliseconds.
 */
#include "FieldLife.h"

#include <algorithm>
#include <cmath>

#include "core/Enums.h"
#include "net/answer/INFO_PATH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/proto/INFO_OBJID.h"
#include "net/proto/INFO_SQUAD.h"

namespace peer {

using namespace game;

struct Place {
    ObjID id;
    int x, y;
};
// The list is constant, so a monster stays on the map after a march and can be the target again.
static const Place kMonsters[] = {{ObjID(EnumCategory::Monster, 1, 1), 124, 83},
                                  {ObjID(EnumCategory::Monster, 1, 2), 114, 76}};
static constexpr std::int64_t kRifleman = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1));

FieldLife::FieldLife(std::int64_t userID)
    : m_player(EnumCategory::User, 0, userID), m_base(EnumCategory::IsleUser, 1, userID) {
    // Hero 1 leads squad 1 at level 4 - 1 = 3, and hero 2 leads squad 2 at level 2. Both squads
    // start without units; the 60 riflemen wait in the reserve.
    for (const int hero : {1, 2}) {
        m_squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, hero),
                            .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero), .LV = 4 - hero, .SquadID = hero}},
                            .HostID = m_base});
    }
    m_reserve = {{.ContentID = kRifleman, .Count = 60}};
}

answer::INFO_GAMEOBJECT FieldLife::Base() const {
    return {.GameObjID = m_base,
            .OwnerID = m_player,
            .Pos_X = m_x,
            .Pos_Y = m_y,
            .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.LV = 3}};
}

// Sends the question's own fields back. The objects aren't filtered by position or sector: each
// answer holds the monsters, the base and the buildings.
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
    answer::INFO_SIMPLE_GAMEOBJECTS objects;
    for (const Place& monster : kMonsters) {
        objects.SimpleGameObjects.push_back({.GameObjID = monster.id,
                                             .PosX = monster.x,
                                             .PosY = monster.y,
                                             .Description = answer::INFO_SIMPLE_DESC_MONSTER()});
    }
    objects.SimpleGameObjects.push_back(
        {.GameObjID = m_base, .PosX = m_x, .PosY = m_y, .Description = answer::INFO_SIMPLE_DESC_ISLE_USER{.LV = 3}});
    for (const auto& building : m_buildings) {
        objects.SimpleGameObjects.push_back(
            {.GameObjID = building.GameObjID,
             .PosX = building.Pos_X,
             .PosY = building.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{
                 .LV = 1, .Status = static_cast<int>(EnumGuildBuildingStatus::Active)}});
    }
    seen.CompSimpleGameObjects = ToBytes(objects);
    seen.FieldTasks = Marches();
    return seen;
}
std::vector<answer::INFO_FIELD_TASK> FieldLife::Marches() const {
    if (!m_march) return {};
    return {*m_march};
}

// The base moves at once. A march under way keeps the path it began with, since Depart copied the
// position.
answer::INFO_GAMEOBJECT FieldLife::Move(const proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked) {
    m_x = asked.TargetX(), m_y = asked.TargetY();
    return Base();
}
answer::INFO_GAMEOBJECT FieldLife::Build(const proto::GS_GUILD_BUILDING_CONSTRUCT_REQ& asked) {
    // No building is removed, so the count plus one is a new number: the first building gets 1,
    // the second 2.
    const auto number = m_buildings.size() + 1;
    m_buildings.push_back({.GameObjID = ObjID(EnumCategory::GuildBuilding, asked.Kind(), number),
                           .OwnerID = m_player,
                           .Pos_X = asked.PosX(),
                           .Pos_Y = asked.PosY(),
                           .Description = answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION{
                               .LV = 1, .Status = static_cast<int>(EnumGuildBuildingStatus::Active)}});
    return m_buildings.back();
}

// They get what they ask for, as long as there is enough.
answer::GS_SQUAD_AUTO_ACK FieldLife::Lead(const proto::GS_SQUAD_AUTO_REQ& asked) {
    // All riflemen that can be given out now. Each squad named in the request first returns its
    // own, so asking again for the same number costs nothing; squads that aren't named keep
    // theirs.
    int free = m_reserve[0].Count;
    for (const auto& wanted : asked.RegisterSquads()) {
        const auto squad = std::ranges::find(m_squads, ObjID(wanted.SquadID()), &answer::INFO_SQUAD::GameObjID);
        if (squad == m_squads.end()) continue;
        for (const auto& unit : squad->Units) free += unit.Count;
        squad->Units.clear();
        for (const auto& unit : wanted.SquadUnits()) {
            // Each unit packs its kind and the wanted number into one id. With 60 free, a wish for
            // 50 leaves 10, and a next wish for 20 gets only these 10.
            const int count = std::min(free, static_cast<int>(ObjID(unit).Value1()));
            if (ObjID(unit).ContentID() != kRifleman || count < 1) continue;
            squad->Units.push_back({.ContentID = kRifleman, .Count = count});
            free -= count;
        }
    }
    m_reserve[0].Count = free;
    return {.Squads = m_squads, .Units = m_reserve};
}

// A cell's middle lies half a cell further on both axes: cell 124, 83 gives 124.5, 83.5.
static answer::INFO_FLOAT_POINT Middle(int x, int y) {
    return {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
}
std::optional<answer::INFO_FIELD_TASK> FieldLife::Depart(const proto::GS_FIELD_TASK_CREATE_REQ& asked,
                                                         std::int64_t now) {
    const auto* const target = std::ranges::find(kMonsters, ObjID(asked.TargetObjID()), &Place::id);
    if (m_march || target == std::end(kMonsters) || asked.Squads().empty()) return {};
    const ObjID id(EnumCategory::FieldTask, asked.Type(), ++m_marches);
    std::vector<answer::INFO_SQUAD> leaving;
    for (const auto& wanted : asked.Squads()) {
        const auto squad = std::ranges::find(m_squads, ObjID(wanted), &answer::INFO_SQUAD::GameObjID);
        if (squad == m_squads.end()) return {};
        squad->FieldTaskID = id;
        // Copied after the task was set, so the squads in the march name it. The copy doesn't
        // follow later changes by Lead.
        leaving.push_back(*squad);
    }
    constexpr double kMSPerCell = 500;
    // The straight distance counts: from 121, 79 to the monster at 124, 83 it is 5 cells, which
    // take 2,500 ms.
    const double way = std::hypot(target->x - m_x, target->y - m_y);
    m_march = {.GameObjID = id,
               .OwnerID = m_player,
               .RallyType = asked.RallyType(),
               .State = static_cast<int>(EnumFieldTaskState::GoToTarget),
               .AttackerID = m_base,
               .DefenderID = target->id,
               .FinalTargetID = target->id,
               .BeginTime = now,
               .EndTime = now + static_cast<std::int64_t>(way * kMSPerCell),
               .Path = answer::INFO_PATH{.PathBegin = Middle(m_x, m_y), .PathEnd = Middle(target->x, target->y)},
               .PosBegin = answer::INFO_POINT{m_x, m_y},
               .PosTarget = answer::INFO_POINT{target->x, target->y},
               .AttackerSquads = leaving,
               .Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{.Attacker = {{}}, .Defender = {{}}})};
    return m_march;
}

// There, and back again: the monsters of this server run away, and leave some iron behind.
std::optional<answer::INFO_FIELD_TASK> FieldLife::GoOn(std::int64_t now) {
    // The caller gets a march only when it enters a new state, and none in between.
    if (!m_march || now < m_march->EndTime) return {};
    // Read before the times are overwritten: the way back takes as long as the way there. A march
    // from 10,000 to 12,500 that is looked at only at 13,000 comes home at 15,500, because the
    // return begins when this is called.
    const std::int64_t way = m_march->EndTime - m_march->BeginTime;
    const bool isHome = m_march->State == static_cast<int>(EnumFieldTaskState::ComebackHome);
    m_march->State = static_cast<int>(isHome ? EnumFieldTaskState::Finish : EnumFieldTaskState::ComebackHome);
    m_march->BeginTime = now;
    m_march->EndTime = isHome ? now : now + way;
    // Release clears m_march, so the finished state is copied first.
    const auto told = m_march;
    if (isHome) Release();
    return told;
}
answer::INFO_ASSET FieldLife::Iron() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Iron), .Value = m_iron};
}
void FieldLife::Release() {
    m_iron += 300;
    // There is only one march, so no squad can still be on another.
    for (auto& squad : m_squads) squad.FieldTaskID = ObjID();
    m_march.reset();
}

}  // namespace peer
