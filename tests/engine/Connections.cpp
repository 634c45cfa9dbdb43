/*
 * Goes through the process's open files, collects what the system knows of each TCP connection
 * within this machine, and compares the two ends of each. Ends are stored by their pair of ports,
 * so the partner of an end is found under the same pair turned around. A connection still being
 * made settles the answer at once; otherwise the ends are compared after all have been collected.
 */
#include "Connections.h"

#include <arpa/inet.h>
#include <linux/tcp.h>  // <netinet/tcp.h> doesn't know yet that the system counts bytes
#include <sys/socket.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <string>

namespace {

// The system's numbers for the states of a connection's end.
enum State { OPEN = 1, CONNECTING = 2, CLOSED_HERE = 4, CLOSED_HERE_KNOWN = 5, CLOSED_THERE = 8, LISTENING = 10 };

struct End {
    std::pair<int, int> ports;  // its own and that of the other end
    tcp_info facts;

    bool IsClosed() const { return facts.tcpi_state != OPEN && facts.tcpi_state != CLOSED_THERE; }
    bool IsOtherClosed() const {  // as far as this end knows
        return facts.tcpi_state != OPEN && facts.tcpi_state != CLOSED_HERE && facts.tcpi_state != CLOSED_HERE_KNOWN;
    }
    // What the program has handed over, whether it has left or still waits: with 1,000 bytes sent,
    // 200 of them repeats, and 50 waiting, it is 850.
    std::uint64_t SentBytes() const {
        return facts.tcpi_bytes_sent - facts.tcpi_bytes_retrans + facts.tcpi_notsent_bytes;
    }
};

}  // namespace

using AskForName = int(int, sockaddr*, socklen_t*);
// Asks for the name of either end. Gives nothing for files that aren't sockets, for other address
// families and for addresses outside 127.x.x.x.
static std::optional<int> PortOnThisMachine(AskForName* ask, int file) {
    sockaddr_in name{};
    socklen_t size = sizeof name;
    const bool isHere = ask(file, reinterpret_cast<sockaddr*>(&name), &size) == 0 && name.sin_family == AF_INET &&
                        ntohl(name.sin_addr.s_addr) >> 24 == IN_LOOPBACKNET;
    return isHere ? std::optional<int>(ntohs(name.sin_port)) : std::nullopt;
}

bool isAnythingOnItsWay() {
    std::map<std::pair<int, int>, End> ends;
    std::error_code ended;
    for (std::filesystem::directory_iterator file("/proc/self/fd", ended), end; !ended && file != end;
         file.increment(ended)) {
        const int number = std::stoi(file->path().filename());
        const auto own = PortOnThisMachine(&::getsockname, number);
        End found{};
        socklen_t size = sizeof found.facts;
        if (!own || ::getsockopt(number, IPPROTO_TCP, TCP_INFO, &found.facts, &size) != 0) continue;
        if (found.facts.tcpi_state == CONNECTING) return true;
        const auto other = PortOnThisMachine(&::getpeername, number);
        if (!other || found.facts.tcpi_state == LISTENING) continue;
        found.ports = {*own, *other};
        ends.emplace(found.ports, found);
    }
    return std::ranges::any_of(ends, [&](const auto& each) {
        const End& end = each.second;
        // An end that knows of the other's closing has nothing left to wait for.
        if (end.IsOtherClosed()) return false;
        const auto other = ends.find({end.ports.second, end.ports.first});
        // A partner that is gone or closed means that the news of it has yet to arrive, as this
        // end still thinks it open. Otherwise the bytes decide: 850 sent and 800 received leave 50
        // on their way.
        return other == ends.end() || other->second.IsClosed() ||
               other->second.SentBytes() > end.facts.tcpi_bytes_received;
    });
}
