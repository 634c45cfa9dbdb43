// The platform's accounts, and the login server, which sends players on to the game server.
#pragma once
#include "peer/player/Accounts.h"
#include "peer/web/WebServer.h"

namespace peer {

class LoginSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    // The game server accepts the keys that are issued here if it uses the same folder or the same `keys`.
    LoginSite(Accounts& keys, std::string folder, std::uint16_t gamePort)
        : m_keys(keys), m_tokens(folder.empty() ? "" : folder + "/tokens"), m_gamePort(gamePort) {}

    // Answers the platform's plugin on the phone, which sends a method and its arguments.
    WebServer::Answer AnswerPlatform(const WebServer::Request& request, Faults& faults);
    WebServer::Answer AnswerAccount(const WebServer::Request& request, Faults& faults);  // about withdrawals and links
    WebServer::Answer AnswerAuth(const WebServer::Request& request, Faults& faults);

private:
    Accounts& m_keys;
    Accounts m_tokens;  // the platform's own, which no game server accepts
    const std::uint16_t m_gamePort;
};

}  // namespace peer
