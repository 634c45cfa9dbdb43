// Compares installed files with the digests that the server lists. Which files, its patterns tell:
//     *             all                      data/ui*   those of all folders that begin so
//     data/*.qdt    some of one folder       version.txt, data/ui/main.qdt   one file
//
// What is wrong is noted, so that the next run fetches it again: with its packs, or by itself from the list that
// kBrokenFileList names.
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
    std::string ErrorString;  // empty: all is right

private:
    struct ListedFile {
        std::string path;  // below the patched folder
        std::string version, size, md5;
    };
    Result<std::vector<ListedFile>> ListFiles(std::string list) const;
    engine::Routine FindRollBackVersion(const std::vector<ListedFile>& broken, float& version) const;

    Launcher& m_owner;
};

}  // namespace game::QPatch
