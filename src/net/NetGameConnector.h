// Brings the client onto the game server, and back after a loss.
#pragma once
#include <string>

#include "engine/Routine.h"

namespace game {

class NetGameConnector {
public:
    static engine::Routine RefreshTargetServerInfo(bool firstInit);  // S3URL::CurrentServer, unless there is none
    static void ConnectToAuth(const std::string& accountID, const std::string& accountPW);  // the first step
    static void ConnectToAuthGame(bool forced);                                             // the whole way in again
    static bool ConnectToGameServer();                                                      // false: no address
    static void Reset(bool clearLastError);                                                 // ends what it is doing
    static void LoadUserContentsInfo();  // the player's data, then the game starts; anew when it is running
};

}  // namespace game
