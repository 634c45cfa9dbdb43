// What a patch server shows its clients: version 2 of the data, and, when it is told so, something else. A fault counts
// for a whole run of the patcher, from the moment at which it asks for the server's settings.
#pragma once
#include <mutex>

#include "peer/web/WebServer.h"
#include "tools/PatchWriter.h"

namespace peer {

class PatchSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    PatchSite(game::Files data, int clientVersion);
    WebServer::Answer Answer(const std::string& path, Faults& faults);  // "pack/info/1.txt"

private:
    const game::Files& Site(std::string_view fault);

    const game::Files m_data;
    const int m_clientVersion;
    std::map<std::string_view, game::Files> m_sites;  // by the fault that shows it; "" is the sound one
    std::mutex m_mutex;
    std::string_view m_shown;
};

}  // namespace peer
