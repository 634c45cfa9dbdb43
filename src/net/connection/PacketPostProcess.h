// Steps that run once, after the next message of a kind has reached its receivers.
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

class PacketPostProcess {
public:
    using Step = std::function<void(ePACKET_ID)>;

    void Add(ePACKET_ID protocol, Step step) { m_steps[protocol].push_back(std::move(step)); }
    void Remove(ePACKET_ID protocol) { m_steps.erase(protocol); }
    void Clear() { m_steps.clear(); }
    void Process(ePACKET_ID protocol);

private:
    std::map<ePACKET_ID, std::vector<Step>> m_steps;
};

}  // namespace game
