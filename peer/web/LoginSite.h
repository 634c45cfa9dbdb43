// The platform's accounts, and the server that sends their players on to the game server.
#pragma once
#include "peer/player/Accounts.h"
#include "peer/web/WebServer.h"

namespace peer {

class LoginSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    // The game server takes the keys that are issued here if it shares the folder, or `keys` itself.
    LoginSite(Accounts& keys, std::string folder, std::uint16_t gamePort)
        : m_keys(keys), m_tokens(folder.empty() ? "" : folder + "/tokens"), m_gamePort(gamePort) {}

    // What the platform's side of a phone asks: the method and its arguments.
    WebServer::Answer AnswerPlatform(const WebServer::Request& request, Faults& faults);
    WebServer::Answer AnswerAccount(const WebServer::Request& request, Faults& faults);  // of withdrawals and links
    WebServer::Answer AnswerAuth(const WebServer::Request& request, Faults& faults);

private:
    Accounts& m_keys;
    Accounts m_tokens;  // of the platform; worth nothing to a game server
    const std::uint16_t m_gamePort;
};

}  // namespace peer
