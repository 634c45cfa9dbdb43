// Compares installed files with the digests that the server lists. The server's patterns select the files:
//     *             all files              data/ui*   files in all folders that begin with data/ui
//     data/*.qdt    .qdt files in data/    version.txt, data/ui/main.qdt   one file
//
// Missing and damaged files are recorded, so that the next run fetches them again: with their packs, or one by one from
// the list in kBrokenFileList.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/Result.h"
#include "engine/Routine.h"

namespace game::QPatch {

class Launcher;

inline constexpr const char* kBrokenFileList = "BrokenFileList.txt";

class FileVerifier {
public:
    explicit FileVerifier(Launcher& owner);
    engine::Routine Run();

    ERRORLEVEL PatchErrorLevel;
    std::string ErrorString;  // empty: all files are right

private:
    struct ListedFile {
        std::string path;  // relative to the patched folder
        std::string version, size, md5;
    };
    Result<std::vector<ListedFile>> ListFiles(std::string list) const;
    engine::Routine FindRollBackVersion(const std::vector<ListedFile>& broken, float& version) const;

    Launcher& m_owner;
};

}  // namespace game::QPatch
