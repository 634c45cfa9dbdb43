// Reports for the player about the time while he was away: how his squads' fights with monsters ended, what the squads
// gathered, and what missiles hit.
//     answer::GS_FIRST_CONTENTS_UPDATE_NFY notice{.FirstContents = reports.Add(monster, spoils, 1, now)};
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/INFO_COLLECT.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_FIRST.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_MISSILE.h"

namespace peer {

class Reports {
public:
    using Contents = std::vector<game::answer::INFO_FIRST_CONTENT>;
    static constexpr int kGrade = 3;  // stars for a beaten monster, which runs away
    // Adds fights that were all won. `now` is game time in milliseconds.
    Contents Add(const game::ObjID& monster, const std::vector<game::ObjID>& spoils, int fights, std::int64_t now);
    void Bring(const game::ObjID& monster, const std::vector<game::ObjID>& spoils);  // adds spoils to the report
    Contents Lose(const game::answer::INFO_FIELD_TASK& march, std::int64_t now);
    void CountFallen(const game::answer::INFO_FIELD_TASK& march, int narrowWins = 0);  // narrowWins 0: after a defeat
    bool MayFight(const game::ObjID& target) const;  // some monsters only after weaker ones
    bool TakeFirst(const game::ObjID& monster);      // true only the first time for each kind
    Contents Forget();                               // once the player has read them
    // Adds what squads have brought home from a field. `now` is in milliseconds since 1970.
    Contents Gather(const game::answer::INFO_GAMEOBJECT& field, std::int64_t food, std::int64_t now);
    Contents Strike(const game::answer::INFO_MISSILE_REPORT_DESC& strike, bool isAtHim);  // keeps one for each side
    Contents Forget(game::EnumCategory category);  // only those of fields or of missiles
    Contents All() const;
    std::optional<game::answer::INFO_FIRST_CONTENT> Of(const game::ObjID& monster) const;  // none: not fought yet

    std::int64_t playersBeaten = 0, raidersBeaten = 0, imperialsBeaten = 0;
    int shots = 0;  // missiles fired so far, by all players
    // The last victory over a new kind of monster, if the player has done nothing since. He may not have been told yet.
    std::optional<game::answer::INFO_FIELD_BATTLE_RESULT> victory;

private:
    std::map<game::ObjID, game::answer::INFO_FIRST_CONTENT_DESC> m_hunts;      // by the monster's kind
    std::map<game::ObjID, game::answer::INFO_COLLECT_REPORT_DESC> m_gathered;  // by the field's kind
    std::map<game::ObjID, game::answer::INFO_MISSILE_REPORT_DESC> m_strikes;
    std::set<game::ObjID> m_met, m_beaten;
};

}  // namespace peer
