// What the player reads of the time that he was away: how his squads' fights against monsters ended.
//     answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = reports.Add(monster, spoils, 1,
//     now)}));
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_FIRST.h"

namespace peer {

class Reports {
public:
    using Contents = std::vector<game::answer::INFO_FIRST_CONTENT>;
    static constexpr int kGrade = 3;  // stars: who is beaten runs away
    // Of so many fights, all won. The time is game time in milliseconds.
    Contents Add(const game::ObjID& monster, const std::vector<game::ObjID>& spoils, int fights, std::int64_t now);
    void Bring(const game::ObjID& monster, const std::vector<game::ObjID>& spoils);  // more of the same
    Contents Lose(const game::answer::INFO_FIELD_TASK& march, std::int64_t now);
    bool TakeFirst(const game::ObjID& monster);  // true when he has just met its kind
    Contents Forget();                           // he has read them
    Contents All() const;
    std::optional<game::answer::INFO_FIRST_CONTENT> Of(const game::ObjID& monster) const;  // none before he fights it

private:
    std::map<game::ObjID, game::answer::INFO_FIRST_CONTENT_DESC> m_hunts;  // by the monster's kind
    std::set<game::ObjID> m_met, m_beaten;
};

}  // namespace peer
