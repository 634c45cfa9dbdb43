// The tactics that a player's commander has learned, from COMMON_LAB_INFO. Each level of a tactic costs a point. The
// commander's own levels bring points, and he can spend all of them in each slot.
//     if (const auto learned = tactics.Learn(request, career.Level())) answers.push_back(Make(*learned));
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "net/answer/GS_COMMANDER.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_COMMANDER.h"
#include "net/proto/GS_COMMANDER.h"

namespace peer {

class Tactics {
public:
    std::optional<game::answer::GS_COMMANDER_PRESET_LEARN_ACK> Learn(
        const game::proto::GS_COMMANDER_PRESET_LEARN_REQ& asked, int commanderLevel);
    game::answer::GS_COMMANDER_PRESET_INITIALIZE_ACK Forget(int slot);
    int Slot() const { return m_slot; }  // the one in use
    bool Choose(int slot);

    std::vector<game::answer::INFO_COMMANDER_PRESET> Slots() const;
    static std::vector<game::answer::INFO_ASSET> Points(int commanderLevel);  // all that he has got up to that level

private:
    std::map<int, std::map<std::int32_t, std::int32_t>> m_slots{{1, {}}, {2, {}}, {3, {}}, {4, {}}, {5, {}}};
    int m_slot = 1;
};

}  // namespace peer
