// The root of the running game: made once by main, it prepares the process, starts the works of StartCoWorker, and in
// each frame lets clocks, timers, session and events go on, in an order that others rely on.
#pragma once
#include "core/TMonoSingleton.h"
#include "core/time/IntervalChecker.h"

namespace game {

class GameMain final : public TMonoSingleton<GameMain> {
public:
    static void describe(Class<GameMain>& c) { c.order(-30); }  // before all that lives in the game

    void awake() override;
    void start() override;
    void update() override;

    static void CleanUpServerData();  // for a reboot
    // Tells the player when the market has other goods than he knows of: they change at that time, in seconds.
    static void ReserveMakretToast(std::int64_t nextRefresh);

private:
    static void StaticInitialize();
    void OnLowMemory();

    IntervalChecker m_intervalChecker{300s, IntervalChecker::From::StartUp};
};

// On an object of a scene that starts the client by itself.
class Starter final : public Component {
public:
    void start() override;
};

}  // namespace game
