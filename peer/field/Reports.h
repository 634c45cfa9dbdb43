// What the player reads of the time that he was away: how his squads' fights against monsters ended, what they have
// gathered, and what missiles have hit.
//     answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = reports.Add(monster, spoils, 1,
//     now)}));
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
    static constexpr int kGrade = 3;  // stars: who is beaten runs away
    // Of so many fights, all won. The time is game time in milliseconds.
    Contents Add(const game::ObjID& monster, const std::vector<game::ObjID>& spoils, int fights, std::int64_t now);
    void Bring(const game::ObjID& monster, const std::vector<game::ObjID>& spoils);  // more of the same
    Contents Lose(const game::answer::INFO_FIELD_TASK& march, std::int64_t now);
    void CountFallen(const game::answer::INFO_FIELD_TASK& march, int narrowWins = 0);  // none: in a defeat
    bool MayFight(const game::ObjID& target) const;  // some monsters only after weaker ones
    bool TakeFirst(const game::ObjID& monster);      // true when he has just met its kind
    Contents Forget();                               // he has read them
    // What squads have brought home from a field; the time is in ms since 1970.
    Contents Gather(const game::answer::INFO_GAMEOBJECT& field, std::int64_t food, std::int64_t now);
    Contents Strike(const game::answer::INFO_MISSILE_REPORT_DESC& strike, bool isAtHim);  // the last of each side
    Contents Forget(game::EnumCategory category);  // fields or missiles: he has read of them
    Contents All() const;
    std::optional<game::answer::INFO_FIRST_CONTENT> Of(const game::ObjID& monster) const;  // none before he fights it

    std::int64_t playersBeaten = 0, raidersBeaten = 0, imperialsBeaten = 0;
    int shots = 0;  // of missiles, by all
    // His last victory over another kind of monster, if he has done nothing since: he may have left before he was told.
    std::optional<game::answer::INFO_FIELD_BATTLE_RESULT> victory;

private:
    std::map<game::ObjID, game::answer::INFO_FIRST_CONTENT_DESC> m_hunts;      // by the monster's kind
    std::map<game::ObjID, game::answer::INFO_COLLECT_REPORT_DESC> m_gathered;  // by the field's kind
    std::map<game::ObjID, game::answer::INFO_MISSILE_REPORT_DESC> m_strikes;
    std::set<game::ObjID> m_met, m_beaten;
};

}  // namespace peer
