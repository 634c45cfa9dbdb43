// The patch server's settings, from three small texts beside its packs. Load throws if a text lacks a key.
#pragma once
#include <string>
#include <vector>

namespace game {
class NDataReader;
}

namespace game::QPatch {

struct SystemInfo {  // systeminfo.txt
    int maxPatchLevel = 0;
    int defaultPatchLevel = 0;
    float defaultVersion = 0;  // version of a device without data
    int timeoutLimitSec = 10;
    int retryTerm = 10;  // seconds
    bool useLangpack = false, usePrepack = false, useFileVerifier = false;
    bool downloadPatchlist = false;
    bool usecheckclientversion = false;
    void Load(const NDataReader& reader);
};

struct LangInfo {  // langinfo.txt
    int maxLangCode = 0;
    int defaultLangCode = 0;
    int systemLangCode = 0;  // for the phone's language, or else the default
    float defaultVersion = 0;
    void Load(const NDataReader& reader);
};

struct FileVerifierInfo {                        // fileverifier.txt
    enum class FILEVERIFIERMODE { PACK, FILE };  // broken files are fetched again with their packs or one by one
    bool useFileVerifier = false;
    FILEVERIFIERMODE mode = FILEVERIFIERMODE::PACK;
    std::vector<std::string> verifyFolderList;  // patterns in lower case, see FileVerifier.h
    void Load(const NDataReader& reader);
};

}  // namespace game::QPatch
