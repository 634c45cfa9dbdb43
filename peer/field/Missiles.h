// Missiles that a base fires at marches that attack it. Each hits as often as its row in assets/tables says, and a hit
// costs the attacker soldiers.
//     const auto shots = FireAt(march->AttackerSquads[0], arsenal.Launch(level, now), shotsBefore);
#pragma once
#include <string_view>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "net/answer/INFO_MISSILE.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/mail/FieldReports.h"

namespace peer {

constexpr game::ObjID kArrow{game::EnumCategory::Missile, 939'001, 1};  // the missile of other players

// Fires the missiles and removes the fallen soldiers from the squad. `before` is how many were fired earlier; it
// decides which ones hit.
std::vector<game::answer::INFO_MISSILE_ATTACK> FireAt(game::answer::INFO_SQUAD& squad,
                                                      const std::vector<game::ObjID>& missiles, int before);
// Mails for the player about the shots, one for each kind of missile. `isAtHim`: the enemy fired, not the player.
std::vector<Letter> LettersOf(const std::vector<game::answer::INFO_MISSILE_ATTACK>& shots, std::string_view enemy,
                              bool isAtHim, int before);

}  // namespace peer
