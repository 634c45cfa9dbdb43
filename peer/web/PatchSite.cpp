/*
 * Serves the files of a patch site from memory. Site builds a whole site for a fault when it is
 * first needed and keeps it in m_sites. Answer picks the fault when a run begins and holds it in
 * m_shown, so that the lists and packs of one run fit together.
 */
#include "peer/web/PatchSite.h"

#include <random>

namespace peer {

using game::Files;

const std::vector<Faults::Kind> PatchSite::kFaults = {
    {"newer", "a patch site with version 3"},
    {"large", "a patch site with a pack of more than 2 MB"},
    {"wrong-size", "a patch site that tells a wrong size of unpacked files"},
    {"standstill", "a patch site whose step leads nowhere"},
    {"bad-pack", "a patch site with a pack whose name leaves the folder"},
    {"bad-file", "a patch site with a pack that holds a file whose name leaves the folder"},
    {"settings", "a patch site with a pack that holds a file in place of the player's settings"},
};

// The fixed seed gives the same bytes in each run. Noise hardly shrinks when packed, so 3 << 20
// bytes, 3 MB, stay above the 2 MB that the fault promises.
static std::string Noise(std::size_t size) {
    std::mt19937 random(1);
    std::string bytes(size, '\0');
    for (char& byte : bytes) byte = static_cast<char>(random());
    return bytes;
}

PatchSite::PatchSite(game::Files data, int clientVersion) : m_data(std::move(data)), m_clientVersion(clientVersion) {}

const Files& PatchSite::Site(std::string_view fault) {
    if (const auto known = m_sites.find(fault); known != m_sites.end()) return known->second;
    std::vector<game::PatchStep> steps = {{.from = 1, .until = 2, .files = m_data}};
    if (fault == "newer") steps.push_back({.from = 2, .until = 3, .files = {{"newer.txt", "version 3"}}});
    if (fault == "large") steps[0].files["large.bytes"] = Noise(3 << 20);
    if (fault == "bad-file") steps[0].files["../outside.txt"] = "outside";
    if (fault == "settings") steps[0].files["Preferences"] = "none";
    Files site = game::WritePatch(steps, m_clientVersion);
    for (const std::string folder : {"pack", "pack_b"}) {
        std::string& list = site.at(folder + "/info/1.txt");
        // Turns the step's end from 2 into 1, so it leads from 1 to 1.
        if (fault == "standstill") list.replace(list.find("2\n"), 1, "1");
        if (fault == "bad-pack") list.insert(list.find("1_2.zip"), "../");
        // Puts a 1 before the number in the last line: 500 becomes 1500.
        if (fault == "wrong-size")
            list.insert(list.rfind('\t', list.rfind('\t') - 1) + 1, "1");  // the last but one column
    }
    return m_sites[fault] = std::move(site);
}

WebServer::Answer PatchSite::Answer(const std::string& path, Faults& faults) {
    // Requests share m_shown and m_sites, and Site may add to the map.
    const std::lock_guard lock(m_mutex);
    if (path.ends_with("/systeminfo.txt")) {
        m_shown = "";
        for (const Faults::Kind& kind : kFaults) {
            // Goes through the whole list, so if several faults are set, the last one in kFaults
            // is shown. The view stays valid because kFaults lives as long as the program.
            if (faults.Take(kind.name)) m_shown = kind.name;
        }
    }
    const Files& site = Site(m_shown);
    const auto file = site.find(path);
    return file == site.end() ? WebServer::Answer{404} : WebServer::Answer{200, file->second};
}

}  // namespace peer
