/*
 * Serves a patch site from memory, either a proper one or one with a certain fault. The
 * constructor builds a whole site for each fault in advance, beside one without any. A request for
 * systeminfo.txt picks the site, and the requests after it are served from the same one until the
 * next such request.
 */
#include "PatchSite.h"

#include <random>

namespace peer {

using game::Files;

// Each name needs a site of the same name in m_sites, or the lookup in Answer throws.
const std::vector<Faults::Kind> PatchSite::kFaults = {
    {"newer", "a patch site with version 3"},
    {"large", "a patch site with a pack of more than 2 MB"},
    {"wrong-size", "a patch site that tells a wrong size of unpacked files"},
    {"standstill", "a patch site whose step leads nowhere"},
    {"bad-pack", "a patch site with a pack whose name leaves the folder"},
    {"bad-file", "a patch site with a pack that holds a file whose name leaves the folder"},
};

// Random bytes hardly shrink in a zip, so the pack stays above 2 MB. The fixed seed gives the same
// bytes each time.
static std::string Noise(std::size_t size) {
    std::mt19937 random(1);
    std::string bytes(size, '\0');
    for (char& byte : bytes) byte = static_cast<char>(random());
    return bytes;
}

// With another first step, for both kinds of clients.
static Files Changed(Files site, const std::function<void(std::string& list)>& change) {
    for (auto& [path, content] : site) {
        if (path.ends_with("/info/1.txt")) change(content);
    }
    return site;
}

PatchSite::PatchSite(const Files& data, int clientVersion) {
    const auto write = [&](const Files& more, bool isNewer = false) {
        Files files = data;
        files.insert(more.begin(), more.end());
        std::vector<game::PatchStep> steps = {{.from = 1, .until = 2, .files = files}};
        if (isNewer) steps.push_back({.from = 2, .until = 3, .files = {{"newer.txt", "version 3"}}});
        return game::WritePatch(steps, clientVersion);
    };
    m_sites[""] = write({});
    m_sites["newer"] = write({}, true);
    m_sites["large"] = write({{"large.bytes", Noise(3 << 20)}});
    m_sites["bad-file"] = write({{"../outside.txt", "outside"}});
    // Changed works on a copy, so the site without a fault must be written before these three, and
    // stays as it is.
    m_sites["standstill"] = Changed(m_sites[""], [](std::string& list) { list.replace(list.find("2\n"), 1, "1"); });
    m_sites["bad-pack"] = Changed(m_sites[""], [](std::string& list) { list.insert(list.find("1_2.zip"), "../"); });
    m_sites["wrong-size"] = Changed(m_sites[""], [](std::string& list) {
        // If the last line is a, 500 and b with tabs between them, the tabs are at 1 and 5; the
        // digit goes in at 2 and makes 1500.
        list.insert(list.rfind('\t', list.rfind('\t') - 1) + 1, "1");  // the last but one column
    });
}

WebServer::Answer PatchSite::Answer(const std::string& path, Faults& faults) {
    const std::lock_guard lock(m_mutex);
    if (path.ends_with("/systeminfo.txt")) {
        m_shown = "";
        for (const Faults::Kind& kind : kFaults) {
            // Take is called for every name, without a break. If it agrees to several, the last
            // one in kFaults is shown.
            if (faults.Take(kind.name)) m_shown = kind.name;
        }
    }
    const Files& site = m_sites.at(m_shown);
    const auto file = site.find(path);
    return file == site.end() ? WebServer::Answer{404} : WebServer::Answer{200, file->second};
}

}  // namespace peer
