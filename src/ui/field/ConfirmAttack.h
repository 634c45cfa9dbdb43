// Asks what an attack may cost: the shield of the player's base, or the peace with an ally.
//     run(ConfirmAttack(march->DefenderID, {.beginner = true, .isRally = true}, [this] { Depart(); }));
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "engine/Routine.h"

namespace game {

struct AttackQuestions {
    bool ally = false;      // whether he means to attack his own alliance
    bool beginner = false;  // once: whether he gives up a beginner's shield for the empire's monsters
    bool isRally = false;
};

// `go` runs once each question was answered with yes, at once when there is none.
engine::Routine ConfirmAttack(ObjID target, AttackQuestions wanted, std::function<void()> go);

}  // namespace game
