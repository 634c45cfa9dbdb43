// Asks the player to confirm what an attack may cost: the shield of the player's base, or the peace with an ally.
//     run(ConfirmAttack(march->DefenderID, {.beginner = true, .isRally = true}, [this] { Depart(); }));
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "engine/Routine.h"

namespace game {

struct AttackQuestions {
    bool ally = false;      // asks before an attack on the player's own alliance
    bool beginner = false;  // asks, only once, before an attack on the Empire's monsters ends a beginner's shield
    bool isRally = false;
};

// Calls `go` once the player has answered each question with yes, or at once if there is none.
engine::Routine ConfirmAttack(ObjID target, AttackQuestions wanted, std::function<void()> go);

}  // namespace game
