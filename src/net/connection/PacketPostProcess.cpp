#include "net/connection/PacketPostProcess.h"

#include "core/EnumNames.h"
#include "engine/Log.h"

namespace game {

void PacketPostProcess::Process(ePACKET_ID protocol) {
    if (m_steps.empty()) return;
    const auto steps = m_steps.extract(protocol);  // taken out first: a step may add another for the next message
    if (!steps) return;
    for (const Step& step : steps.mapped()) {
        engine::guarded([&] { return "a step after " + EnumText(protocol); }, [&] { step(protocol); });
    }
}

}  // namespace game
