// A game server of our own on this machine, to run and test the client against. README.md tells how to make it err.
//     peer::GameServer server;
//     LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});
//     NetGame::Instance().ConnectServer("127.0.0.1", server.Port());
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "net/ePACKET_ID.h"
#include "peer/Faults.h"
#include "peer/player/Accounts.h"
#include "peer/shop/Payments.h"

namespace peer {

class GameServer {
public:
    struct Settings {
        std::uint16_t port = 0;   // 0: a free one
        std::string folder = {};  // keeps accounts, payments and orders; empty: nothing is kept
        // True: every request gets an answer, if only a refusal, so that no button stays dead. False: a test can answer
        // itself all requests that aren't marked _ALWAYS in Answers.def.
        bool refuses = false;
        bool rewardsAttendance = false;  // the client opens a popup for it by itself
        std::function<void(const std::string& line)> log = {};
    };
    static const std::vector<peer::Faults::Kind> kFaults;  // faults that it can make on demand

    GameServer() : GameServer(Settings()) {}
    explicit GameServer(const Settings& settings);
    ~GameServer();

    std::uint16_t Port() const;
    peer::Accounts& Accounts();
    peer::Payments& Payments();
    peer::Faults& Faults();
    struct Request {
        game::ePACKET_ID protocol;
        std::vector<std::uint8_t> message;
    };
    std::vector<Request> TakeRequests();  // all since the last call

private:
    struct Listener;
    std::unique_ptr<Listener> m_listener;
};

}  // namespace peer
