// A patch server with version 2 of the data or, when a fault is set, with something else. A fault lasts for a whole run
// of the patcher, which begins when it asks for the server's settings.
#pragma once
#include <mutex>

#include "peer/web/WebServer.h"
#include "tools/PatchWriter.h"

namespace peer {

class PatchSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    PatchSite(game::Files data, int clientVersion);
    WebServer::Answer Answer(const std::string& path, Faults& faults);  // path: such as "pack/info/1.txt"

private:
    const game::Files& Site(std::string_view fault);

    const game::Files m_data;
    const int m_clientVersion;
    std::map<std::string_view, game::Files> m_sites;  // by the fault that they show; "": without one
    std::mutex m_mutex;
    std::string_view m_shown;
};

}  // namespace peer
