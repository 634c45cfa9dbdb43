// The field map around the player's base, with objects of each kind. The player can build outposts, which cost iron and
// are finished when his squads arrive there, and move his base anywhere for gold.
//     if (const auto* const there = map.Neighbour(id)) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_ROLE.h"
#include "net/answer/INFO_SEARCH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/proto/GS_FIELD.h"
#include "peer/field/Lairs.h"
#include "peer/field/Middle.h"

namespace peer {
class Siege;
class Squads;

class FieldMap {
public:
    static constexpr game::ObjID kHarbour{game::EnumCategory::City, 1};  // the city whose siege begins with each week

    FieldMap(std::int64_t userID, const Siege& siege, Squads& squads);

    std::vector<game::answer::INFO_GAMEOBJECT> AlwaysKnown() const;     // the base, and all cities
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> InSight() const;  // everything on the map
    std::vector<game::answer::INFO_GAMEOBJECT> Describe(std::span<const game::ObjID> places) const;
    const game::answer::INFO_SIMPLE_GAMEOBJECT* Neighbour(const game::ObjID& id) const;  // null: no such neighbour
    // All objects of a kind.
    std::vector<game::answer::INFO_SEARCH> Find(game::EnumCategory category, std::uint64_t kind) const;
    static std::vector<game::answer::INFO_ROLE> Titles();  // the server's titles: its general, and the wanted player

    game::ObjID At(int x, int y) const;                                 // what stands there; empty for nothing
    Cell FreeCell(Cell wanted) const;                                   // that cell, or one beside it if it is taken
    std::pair<int, int> FreeGround(const Lairs::Pawns& besides) const;  // near the player's base

    const game::ObjID& BaseID() const { return m_base; }
    game::answer::INFO_GAMEOBJECT Base() const;
    int Level() const { return std::max(3, int{m_self.ObjectLevel}); }  // 3: the level of a new player
    game::answer::INFO_GAMEOBJECT Move(const game::proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked);
    void Protect(bool isProtected) { m_isProtected = isProtected; }  // by a shield
    void GoToWar(bool goes) { m_isAtWar = goes; }                    // on another server, without cities and mines
    bool IsAtWar() const { return m_isAtWar; }
    // Sets who the player is, as his base and his next marches show it. Friends are in his guild.
    void Introduce(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player);
    const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& Self() const { return m_self; }

    // The player's outposts. His squads build one and stay there, until he calls them home.
    const std::vector<game::answer::INFO_GAMEOBJECT>& Outposts() const { return m_outposts; }
    const game::answer::INFO_GAMEOBJECT* Outpost(const game::ObjID& id) const;  // null: no such outpost
    game::answer::INFO_GAMEOBJECT CampOf(const game::ObjID& start) const;       // the player's outpost, else his base
    game::answer::INFO_GAMEOBJECT Plan(const game::proto::GS_FIELD_CREATE_OUTPOST_REQ& asked, std::int64_t now);
    const std::map<game::ObjID, std::int64_t>& Plans() const { return m_plans; }  // when each was made, until it stands
    void Build(const game::ObjID& outpost);
    void Rename(const game::proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked);
    void Raise(const game::ObjID& outpost);
    std::optional<game::answer::INFO_GAMEOBJECT> GiveUp(const game::ObjID& outpost);  // none: no such outpost
    static std::int64_t PriceOfOutpost(int level);                                    // in iron
    int LevelOf(const game::ObjID& outpost) const;                                    // 0: no such outpost

    // Monsters on the map during a raid of the player's guild. Summon and Vanish return those that come or go.
    std::vector<game::answer::INFO_GAMEOBJECT> Summon(const game::ObjID& guild);
    bool HasSummoned() const { return !m_summoned.empty(); }
    std::vector<game::answer::INFO_GAMEOBJECT> Vanish(const game::ObjID& monster = {});  // or all
    static bool IsOfRaid(const game::ObjID& monster);

    // What the player's guild has on the map: its buildings, the mine, and members who live near the player.
    void Show(std::vector<game::answer::INFO_GAMEOBJECT> ofGuild) { m_buildings = std::move(ofGuild); }
    void Harvest(std::int64_t gameSeconds) { m_harvested = gameSeconds; }
    void Settle(std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> friends) { m_friends = std::move(friends); }
    bool IsFriends(const game::ObjID& base) const;

private:
    void MoveIntoTheBlue();
    bool IsHere(const game::ObjID& neighbour) const;                                    // on the player's server now
    bool IsFree(int x, int y, int room) const;                                          // room: free cells around it
    game::answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST* OutpostOf(const game::ObjID& id);  // null: there is none
    int State() const;
    template <class Description>
    Description DescribeBase() const;

    const game::ObjID m_player, m_base;
    const Siege& m_siege;
    Squads& m_squads;
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT m_self;
    bool m_isProtected = false, m_isAtWar = false;
    int m_x = 120, m_y = 80;  // of the base
    std::vector<game::answer::INFO_GAMEOBJECT> m_buildings, m_outposts;
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> m_summoned, m_friends;
    std::map<game::ObjID, std::int64_t> m_plans;
    int m_planned = 0, m_summons = 0;
    std::int64_t m_harvested = 0;
};

}  // namespace peer
