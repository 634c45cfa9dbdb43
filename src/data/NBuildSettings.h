// What the build was made for: platform, version, and where data comes from.
#pragma once
#include <cstdint>
#include <string>

#include "core/TSingleton.h"

namespace game {

class NBuildSettings final : public TSingleton<NBuildSettings> {
public:
    // The server's version check replaces these before any table loads.
    bool usePatch = false;  // data files are kept up to date by the patcher, else built in
    bool useBruteLoad = false;
    bool useBinaryQDT = false;
    std::int64_t maxPatchVersion = -1;

private:
    friend class TSingleton<NBuildSettings>;
    NBuildSettings() = default;
};

}  // namespace game
