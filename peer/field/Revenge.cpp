/*
 * Keeps the state of Nora's revenge as a planned departure and a march. Suffer sets the departure,
 * Leave turns it into a march, TurnBack sends that march home and Rest clears both. Due tells the
 * caller when to take the next of these steps. Leave needs a planned departure, and Face and
 * TurnBack need a march.
 */
#include "peer/field/Revenge.h"

#include <utility>

#include "core/Enums.h"
#include "net/answer/INFO_PATH.h"
#include "peer/People.h"
#include "peer/field/Middle.h"
#include "peer/mail/FieldReports.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kMinute = 60 * 1'000;

void Revenge::Suffer(int plunders, std::int64_t now) {
    constexpr int kPatience = 2;
    constexpr std::int64_t kArming = 2 * kMinute;
    // Within a day of m_last, plunders aren't even counted, as the sum stands behind the ||. With
    // two plunders, the second at 600,000, she leaves at 720,000, and counting starts again a day
    // after that.
    if (now < m_last + kDayMS || (m_suffered += plunders) < kPatience) return;
    m_suffered = 0;
    m_last = now + kArming;
    m_leaves = m_last;
}
std::optional<std::int64_t> Revenge::Due(std::int64_t now) const {
    // A march hides m_leaves, which stays set until Rest.
    const auto next = m_march ? std::optional(std::int64_t{m_march->EndTime}) : m_leaves;
    return next && *next <= now ? next : std::nullopt;
}
bool Revenge::IsComing() const {
    return m_march && m_march->State == static_cast<int>(EnumFieldTaskState::GoToTarget);
}

void Revenge::Leave(const answer::INFO_SIMPLE_GAMEOBJECT& home, const answer::INFO_GAMEOBJECT& target) {
    constexpr std::int64_t kWay = 5 * kMinute;
    constexpr int kFirst = 900'000;  // apart from the numbers of the player's own marches
    const Person& nora = KnownPerson(kNeighbour);
    const int x = home.PosX, y = home.PosY;
    // Times come from the plan, not from the clock: a departure planned for 720,000 arrives at
    // 1,020,000 even if it is handled much later.
    m_left = *m_leaves;
    m_march = {.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, kFirst + ++m_marches),
               .OwnerID = ObjID(EnumCategory::User, 0, nora.id),
               .State = static_cast<int>(EnumFieldTaskState::GoToTarget),
               .AttackerID = home.GameObjID,
               .DefenderID = target.GameObjID,
               .FinalTargetID = target.GameObjID,
               .BeginTime = *m_leaves,
               .EndTime = *m_leaves + kWay,
               .Path = answer::INFO_PATH{.PathBegin = Middle(x, y), .PathEnd = Middle(target.Pos_X, target.Pos_Y)},
               .PosBegin = answer::INFO_POINT{x, y},
               .PosTarget = answer::INFO_POINT{int{target.Pos_X}, int{target.Pos_Y}},
               .AttackerSquads = {TroopOf(nora, GarrisonOf(home.GameObjID).soldiers)}};
}
bool Revenge::Face(const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player) {
    const Person& nora = KnownPerson(kNeighbour);
    m_march->Description =
        ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{.Attacker = {{.Name = nora.name,
                                                                  .ObjectName = nora.name,
                                                                  .Level = nora.level,
                                                                  .ObjectLevel = nora.level,
                                                                  .BattlePower = GarrisonOf(m_march->AttackerID).power,
                                                                  .HomeServer = int{player.HomeServer}}},
                                                    .Defender = {player}});
    // Stores the new power and compares the old one with it: after 0, a power of 1,200 gives true,
    // and the same again gives false. The description is renewed either way.
    return std::exchange(m_faced, player.BattlePower) != player.BattlePower;
}
void Revenge::TurnBack() {
    // The length must be taken before the times are overwritten. A march from 720,000 to 1,020,000
    // returns from 1,020,000 to 1,320,000.
    const std::int64_t way = m_march->EndTime - m_march->BeginTime;
    m_march->State = static_cast<int>(EnumFieldTaskState::ComebackHome);
    m_march->BeginTime = m_march->EndTime;
    m_march->EndTime = m_march->EndTime + way;
}

}  // namespace peer
