// Brings the client onto the game server, and back after a loss.
#pragma once
#include <string>

namespace game {

class NetGameConnector {
public:
    static void Reset(bool clearLastError);                                                 // ends what it is doing
    static void ConnectToAuth(const std::string& accountID, const std::string& accountPW);  // the first step
    static void LoadUserContentsInfo();  // the player's data, then the game starts; anew when it is running
};

}  // namespace game
