// Brings the client onto the game server and keeps it there: it logs the player in, lets his data come, and does so
// again after a loss or a long pause. Whoever finds the connection unusable calls
//     NetGameConnector::ConnectToAuthGame(true);
// The start makes it. Without one, connections are whoever's made them: nothing is loaded or restored.
#pragma once
#include <functional>
#include <string>

#include "core/EnumsFwd.h"
#include "core/TMonoSingleton.h"
#include "core/time/Time.h"

namespace game {

class EventParam;
class Json;
namespace proto {
enum class Error : std::int32_t;
}

class NetGameConnector final : public TMonoSingleton<NetGameConnector> {
public:
    static constexpr TimeSpan LIMIT_SOCKET_PAUSE_TIME{180'000};  // after a longer one the connection is made anew

    // Fetches the record of all servers when it is old. While it has none for this client, the player is asked.
    static engine::Routine RefreshTargetServerInfo(bool firstInit);

    static void ConnectToAuth(const std::string& accountID, const std::string& accountPW);
    static bool ConnectToGameServer();                   // false: nowhere to connect to
    static void ProcessGameAuth(EnumAuthStatus status);  // then the login that an account of this status needs
    // All of that from the beginning. Unless forced, once the stage allows it.
    static void ConnectToAuthGame(bool forced);

    // The player's data, and then the game starts. Anew when it is running.
    static void LoadUserContentsInfo(bool requestGameStart = true,
                                     engine::Callable<void(bool loaded)> fnCompleted = {});

    static void Reset(bool clearLastError);  // ends what it is doing

    static inline DateTime LastPauseTime = DeviceNow(), LastActiveTime = DeviceNow();  // the player went, and came back
    static void MakeLastPauseTimeOld() { LastPauseTime = DeviceNow() - std::chrono::days(1); }

    void awake() override;

private:
    void OnCompletedAuthConnected(proto::Error result, const Json& resultData);
    void OnConnectionState(std::string_view eventID, const EventParam& param);
    void OnApplicationPause(bool paused);
    engine::Routine ConnectToAuthGameAsync(bool forced);
    engine::Routine LoadUserContentsInfoAsync(bool requestGameStart, engine::Callable<void(bool)> fnCompleted);

    void Await(std::function<bool()> answered);  // in place of what was awaited before
    engine::Routine AwaitAsync(std::function<bool()> answered);

    engine::RoutineHandle m_connectToAuthGame, m_loadUserContentsInfo, m_await;
    int m_retryCountAfterCriticalError = 0;
};

}  // namespace game
