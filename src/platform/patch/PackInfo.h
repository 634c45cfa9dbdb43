// One step of the server's data, from a version to a later one, and the packs that make it. The packs of a step are
// installed in their order, and the version counts once the last one is.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/Result.h"

namespace game::QPatch {

struct Pack {
    std::string name;  // a plain file name, see Util.h
    std::string md5;
    int unzipSize = 0;  // of all its files together, exactly
    int zipSize = 0;
};

struct PackInfo {
    float after = 0;  // languages don't tell it
    float until = 0;
    std::vector<Pack> packs;
    std::string patchListMD5;  // of the list of all files; empty when it isn't told
    std::int64_t UnzipSize() const;
    std::int64_t ZipSize() const;
};

Result<PackInfo> ParsePackInfo(std::string text);

}  // namespace game::QPatch
