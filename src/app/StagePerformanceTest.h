// Measures how the client copes with the field map: goes there with twenty more bases in sight, sends measurements to
// the server, and returns home half a minute later. Developers start it from their menu.
#pragma once
#include "app/StageField.h"

namespace game {

class StagePerformanceTest final : public StageField {
public:
    StagePerformanceTest()
        : StageField({.IsInGame = true, .IsSupportedReconnection = true, .IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;
    void OnUpdate() override {}
    void OnExit() override;
    void OnPacketReceived(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error) override;

private:
    Routine SendProfile(int step);
    bool m_isPending = false;  // the last measurements aren't answered yet
};

}  // namespace game
