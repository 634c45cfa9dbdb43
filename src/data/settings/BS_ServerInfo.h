// The servers that a developer's build can choose from: a list for each kind of address, in the order of the targets.
#pragma once
#include <string>
#include <vector>

namespace game {

class NDataReader;

struct BS_ServerInfo {
    std::vector<std::string> AuthServerIP, GameServerIP, WasServerURL, PatchAOS, PatchIOS, CorvaneURL;

    void Load(const NDataReader& reader);  // throws if a target lacks an address
};

}  // namespace game
