#include "platform/patch/PackInfo.h"

#include <numeric>

#include "data/settings/GamePath.h"
#include "data/settings/NDataReader.h"

namespace game::QPatch {

std::int64_t PackInfo::UnzipSize() const {
    return std::accumulate(packs.begin(), packs.end(), std::int64_t(0),
                           [](std::int64_t sum, const Pack& pack) { return sum + pack.unzipSize; });
}
std::int64_t PackInfo::ZipSize() const {
    return std::accumulate(packs.begin(), packs.end(), std::int64_t(0),
                           [](std::int64_t sum, const Pack& pack) { return sum + pack.zipSize; });
}

static bool IsPlainName(const std::string& name) {
    return !name.empty() && GamePath::StaysInFolder(name) && name.find_first_of("/\\") == name.npos;
}

Result<PackInfo> ParsePackInfo(std::string text) {
    NDataReader reader;
    if (text.empty() || !reader.LoadFrom(std::move(text))) return Error("PatchedVersion Parse Error!!!");
    PackInfo info;
    try {
        info.after = reader["Info"].ReadKeyDataNoException<float>("After");
        info.until = reader["Info"]["Until"];
    } catch (const std::exception& failure) {
        return Error(failure.what());
    }
    for (const NDataRow& row : reader["ZipFiles"]) {
        const auto unzipSize = row.GetColumn<int>(2), zipSize = row.GetColumn<int>(3);
        Pack pack{row[0].str, row[1].str, unzipSize.value_or(-1), zipSize.value_or(-1)};
        if (!IsPlainName(pack.name)) return Error("no name of a pack: ", pack.name);
        if (pack.md5 == "(null)") return Error("MD5 Load Error!!!");
        if (pack.unzipSize < 0) return Error("unzipSize Load Error!!!");
        if (pack.zipSize < 0) return Error("zipSize Load Error!!!");
        info.packs.push_back(std::move(pack));
    }
    for (const NDataRow& row : reader["patchlist"]) info.patchListMD5 = row.GetColumn(1);
    return info;
}

}  // namespace game::QPatch
