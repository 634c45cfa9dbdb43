// The field map around the player's base, with something of each kind on it. An outpost costs iron, and stands once his
// squads are there. The base moves where he likes, for gold.
//     if (const auto* const there = map.Neighbour(id)) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_ROLE.h"
#include "net/answer/INFO_SEARCH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/proto/GS_FIELD.h"
#include "peer/field/Lairs.h"
#include "peer/field/Muster.h"
#include "peer/field/Siege.h"

namespace peer {
class Squads;

class FieldMap {
public:
    FieldMap(std::int64_t userID, Squads& squads);

    static bool IsOfRaid(const game::ObjID& monster);

    game::answer::INFO_GAMEOBJECT Base() const;
    void Protect(bool isProtected) { m_isProtected = isProtected; }  // the base, by a shield
    void GoToWar(bool goes) { m_isAtWar = goes; }                    // on another server, without cities and mines
    bool IsAtWar() const { return m_isAtWar; }
    std::vector<game::answer::INFO_GAMEOBJECT> AlwaysKnown() const;                      // the base, and all cities
    const game::answer::INFO_SIMPLE_GAMEOBJECT* Neighbour(const game::ObjID& id) const;  // null: it isn't one
    static std::vector<game::answer::INFO_ROLE> Titles();  // of the server: its general, and who is wanted
    Siege& City() { return m_city; }
    const Muster& Caller() const { return m_muster; }
    void BeHelped(bool isHelped) { m_muster.Help(isHelped); }  // by that friend, at home
    // What stands there of a kind, the nearest first.
    std::vector<game::answer::INFO_SEARCH> Find(game::EnumCategory category, std::uint64_t kind) const;

    // Monsters that stand there while his guild's raid goes on. What has come, or is gone.
    std::vector<game::answer::INFO_GAMEOBJECT> Summon(const game::ObjID& guild);
    bool HasSummoned() const { return !m_summoned.empty(); }
    std::vector<game::answer::INFO_GAMEOBJECT> Vanish(const game::ObjID& monster = {});  // or all

    // The player's outposts. His squads build one and stay there, until he calls them home.
    const std::vector<game::answer::INFO_GAMEOBJECT>& Outposts() const { return m_outposts; }
    game::answer::INFO_GAMEOBJECT Plan(const game::proto::GS_FIELD_CREATE_OUTPOST_REQ& asked);
    void Rename(const game::proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked);
    void Raise(const game::ObjID& outpost);
    std::optional<game::answer::INFO_GAMEOBJECT> GiveUp(const game::ObjID& outpost);  // none: it isn't there
    static std::int64_t PriceOfOutpost(int level);                                    // in iron
    int LevelOf(const game::ObjID& outpost) const;                                    // 0: it isn't there

    game::answer::INFO_GAMEOBJECT Move(const game::proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked);  // the base
    void Show(std::vector<game::answer::INFO_GAMEOBJECT> ofGuild) { m_buildings = std::move(ofGuild); }
    void Harvest(std::int64_t gameSeconds) { m_harvested = gameSeconds; }  // the mine, which belongs to the guild

    game::ObjID At(int x, int y) const;                                 // what stands there; empty for nothing
    std::pair<int, int> FreeGround(const Lairs::Pawns& besides) const;  // near his base

    // Who he is, as his base and his next marches tell it.
    void Introduce(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player) { m_self = player; }
    const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& Self() const { return m_self; }

protected:
    void MoveIntoTheBlue();
    bool IsHere(const game::ObjID& neighbour) const;                                    // on the server where he is
    bool IsFree(int x, int y, int room) const;                                          // as many cells around it
    Cell FreeCell(Cell wanted) const;                                                   // there, or beside what has it
    game::answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST* OutpostOf(const game::ObjID& id);  // null: there is none
    game::answer::INFO_GAMEOBJECT CampOf(const game::ObjID& start) const;  // an outpost of his, else the base
    int Level() const { return std::max(3, int{m_self.ObjectLevel}); }     // with which he begins
    int State() const;
    static const std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT>& Neighbours();
    static game::answer::INFO_GAMEOBJECT Detail(const game::answer::INFO_SIMPLE_GAMEOBJECT& object);
    template <class Description>
    Description DescribeBase() const {
        return {.Name = m_self.Name,
                .LV = Level(),
                .State = State(),
                .GuildID = static_cast<std::int64_t>(m_self.GuildID.DatabaseID()),
                .GuildNick = m_self.GuildNick,
                .GuildMark = m_self.GuildMark};
    }

    const game::ObjID m_player, m_base;
    Squads& m_squads;
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT m_self;
    bool m_isProtected = false, m_isAtWar = false;
    int m_x = 120, m_y = 80;  // of the base
    std::vector<game::answer::INFO_GAMEOBJECT> m_buildings, m_outposts;
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> m_summoned;
    int m_planned = 0, m_summons = 0;
    std::int64_t m_harvested = 0;
    Siege m_city;
    Muster m_muster;
};

}  // namespace peer
