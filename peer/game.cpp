// The game server as a program: peer_game [--port N] [--folder PATH] [--fault FAULT]...
#include <csignal>
#include <iostream>

#include "core/text/Number.h"
#include "peer/GameServer.h"

// Each exit path returns its own code: 0 after a signal, 2 for a bad option or fault. Exceptions
// pass through to main, which turns them into 1.
static int Run(int count, char** words) {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // Both signals must be blocked before the server exists and starts threads. Otherwise one of
    // them could end the process at once instead of waiting for sigwait below.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // the server's threads inherit this

    peer::GameServer::Settings settings;
    settings.refuses = settings.rewardsAttendance = true;
    settings.log = [](const std::string& line) { std::cout << line + "\n" << std::flush; };
    std::vector<std::string> faults;
    // Options come in pairs, so i steps by 2. A last option without its value gets an empty one;
    // "--folder" alone thus ends in the usage text.
    for (int i = 1; i < count; i += 2) {
        const std::string_view option = words[i], value = i + 1 < count ? words[i + 1] : "";
        const auto port = game::ParseNumber<std::uint16_t>(value);
        if (option == "--port" && port) {
            settings.port = *port;
        } else if (option == "--folder" && !value.empty()) {
            settings.folder = value;
        } else if (option == "--fault" && !value.empty()) {
            faults.emplace_back(value);
        } else {
            std::cerr << "peer_game [--port N] [--folder PATH] [--fault KIND[:REQUEST[:VALUE]][=COUNT]]...\n";
            for (const auto& kind : peer::GameServer::kFaults)
                std::cerr << "  " << kind.name << ": " << kind.what << '\n';
            return 2;
        }
    }
    peer::GameServer server(settings);
    for (const std::string& fault : faults) {
        // Faults go to the finished server, in the order given. The comma prints the reason, then
        // returns 2.
        if (const auto added = server.Faults().Add(fault); !added) return std::cerr << added.Why() << '\n', 2;
    }
    std::cout << "The game server listens on port " << server.Port() << '.' << std::endl;
    int signal = 0;
    // Run sleeps here while the server works. Returning then destroys the server, as it is local.
    sigwait(&ends, &signal);
    return 0;
}

int main(int count, char** words) {
    try {
        return Run(count, words);
    } catch (const std::exception& failure) {  // most likely the port is taken
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
