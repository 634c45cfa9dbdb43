// A stage is what the game as a whole is doing: starting, showing the home base or the field map, fighting a battle. To
// add one, write a class like this and add a line to Stages.def:
//     class StageField final : public Stage {
//         StageField() : Stage({.IsInGame = true, .IsSupportedReconnection = true}) {}
//         Routine OnEnter(Param customData) override;  // loads its scene and its windows
//         void OnExit() override;
//     };
#pragma once
#include "core/Param.h"
#include "core/time/IntervalChecker.h"
#include "engine/Widgets.h"
#include "net/ePACKET_ID.h"

namespace game {

enum class StageType;
struct IPACKET_ERROR;

class Stage : public Component {
public:
    struct Traits {
        bool IsInGame = false;
        bool IsSupportedReconnection = false;       // else a lost connection is restored in the next stage
        bool IsSupportedResetMemoryOnExit = false;  // frees memory after the stage, even if there is enough
    };
    explicit Stage(Traits traits) : traits(traits) {}
    const Traits traits;
    StageType Type() const;  // Invalid: not listed in Stages.def

    virtual Routine OnEnter(Param customData);  // the stage has entered one frame after this ends
    virtual void OnUpdate() {}                  // in each frame after that
    virtual void OnLateUpdate() {}
    virtual void OnExit() {}          // it is still the current stage
    virtual void OnResetAfterExit();  // one frame later; the next stage is known
    virtual void OnPacketReceived(ePACKET_ID /*protocol*/, const void* /*message*/, const IPACKET_ERROR* /*error*/) {}

    void awake() override;

protected:
    // True when work has gone on for so long that the screen should be drawn again.
    static bool IsFrameOver() { return s_intervalChecker.IsTimed(); }

private:
    static inline IntervalChecker s_intervalChecker{TimeSpan(33)};
};

}  // namespace game
