// How the client copes with the field map: it goes there with twenty more bases in sight, tells the server its figures,
// and is home again half a minute later. Developers start it from their menu.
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
    bool m_isPending = false;  // the answer to the last figures is still to come
};

}  // namespace game
