// One step of the server's data, from a version to a later one, and the packs that it consists of. They are installed
// in their order, and the new version counts once the last one is installed.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/Result.h"

namespace game::QPatch {

struct Pack {
    std::string name;  // a plain file name, see Util.h
    std::string md5;
    int unzipSize = 0;  // exact size of all its files together
    int zipSize = 0;
};

struct PackInfo {
    float after = 0;  // not known for language packs
    float until = 0;
    std::vector<Pack> packs;
    std::string patchListMD5;  // digest of the list of all files; empty if not known
    std::int64_t UnzipSize() const;
    std::int64_t ZipSize() const;
};

Result<PackInfo> ParsePackInfo(std::string text);

}  // namespace game::QPatch
