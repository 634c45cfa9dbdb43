// Missiles that a base fires at who marches there. Each hits or misses as often as its row in assets/tables says, and
// costs him soldiers.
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

constexpr game::ObjID kArrow{game::EnumCategory::Missile, 939'001, 1};  // that of others

// One after the other, after so many before them. Who has fallen is no longer in the squad.
std::vector<game::answer::INFO_MISSILE_ATTACK> FireAt(game::answer::INFO_SQUAD& squad,
                                                      const std::vector<game::ObjID>& missiles, int before);
// What the player reads of them, in a letter for each kind: his own were fired at this enemy, or the enemy's at him.
std::vector<Letter> LettersOf(const std::vector<game::answer::INFO_MISSILE_ATTACK>& shots, std::string_view enemy,
                              bool isAtHim, int before);

}  // namespace peer
