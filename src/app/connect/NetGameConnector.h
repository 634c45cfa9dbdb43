// Connects the client to the game server and keeps it connected: logs the player in, loads his data, and does both
// again after a lost connection or a long pause. Code that finds the connection unusable calls
//     NetGameConnector::ConnectToAuthGame(true);
// The start creates this object. Without it, nothing is loaded or restored, and connections are up to whoever makes
// them.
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
    static constexpr TimeSpan LIMIT_SOCKET_PAUSE_TIME{180'000};  // after a longer pause the client connects anew

    // Fetches the record of all servers when it is outdated. As long as there is none for this client, the player is
    // asked to try again.
    static engine::Routine RefreshTargetServerInfo(bool firstInit);

    static void ConnectToAuth(const std::string& accountID, const std::string& accountPW);
    static bool ConnectToGameServer();                   // false: there is no address
    static void ProcessGameAuth(EnumAuthStatus status);  // once connected: logs in as an account of this status has to
    // Authenticates and connects from the beginning. Unless forced, waits until the stage allows it.
    static void ConnectToAuthGame(bool forced);

    // Loads the player's data, and then starts the game. Begins anew if it is loading already.
    static void LoadUserContentsInfo(bool requestGameStart = true,
                                     engine::Callable<void(bool loaded)> fnCompleted = {});

    static void Reset(bool clearLastError);  // ends all running attempts

    static inline double LastPauseTime = 0;  // when the player last left the app, on engine::steadyClock()

    void awake() override;

private:
    void OnCompletedAuthConnected(proto::Error result, const Json& resultData);
    void OnConnectionState(std::string_view eventID, const EventParam& param);
    void OnApplicationPause(bool paused);
    engine::Routine ConnectToAuthGameAsync(bool forced);
    engine::Routine LoadUserContentsInfoAsync(bool requestGameStart, engine::Callable<void(bool)> fnCompleted);

    void Await(std::function<bool()> answered);  // replaces what was awaited before
    engine::Routine AwaitAsync(std::function<bool()> answered);

    engine::RoutineHandle m_connectToAuthGame, m_loadUserContentsInfo, m_await;
    int m_retryCountAfterCriticalError = 0;
};

}  // namespace game
