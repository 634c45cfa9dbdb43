// Where the client stands with the servers.
#pragma once

namespace game {

class RuntimeData {
public:
    static void ClearReloginCount();
    static void ResetRefreshConfigServerInfo();  // the server record is fetched again when it is next needed
};

}  // namespace game
