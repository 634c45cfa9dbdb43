// The root of the running game. main creates it once. It prepares the process, starts the works of StartCoWorker, and
// updates clocks, timers, session and events in each frame, in an order that other code relies on.
#pragma once
#include "core/TMonoSingleton.h"
#include "core/time/IntervalChecker.h"

namespace game {

class GameMain final : public TMonoSingleton<GameMain> {
public:
    static void describe(Class<GameMain>& c) { c.order(-30); }  // updated before everything else in the game

    void awake() override;
    void start() override;
    void update() override;

    static void CleanUpServerData();  // for a reboot
    // Tells the player when the market has new goods. `nextRefresh` is when they change next, in seconds.
    static void ReserveMakretToast(std::int64_t nextRefresh);

private:
    static void StaticInitialize();
    void OnLowMemory();

    IntervalChecker m_intervalChecker{300s, IntervalChecker::From::StartUp};
};

// Starts the client from any scene with an object that has this component.
class Starter final : public Component {
public:
    void start() override;
};

}  // namespace game
