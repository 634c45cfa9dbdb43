// What the patcher's tasks share: digests, and what the name of a pack tells.
//
// A pack is called "[pre]FROM_TO[LEVEL](LANGUAGE),PART.zip"; all but the two versions may be missing.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Result.h"
#include "engine/Routine.h"

namespace game::QPatch {
struct Status;
}

namespace game::QPatch::Util {

Result<std::string> GetMD5(const std::string& path);  // 32 digits in lower case
// Of many files, while frames pass; empty for what isn't there.
engine::Routine ReadDigests(std::vector<std::string> files, std::vector<std::string>& digests);

float GetPackStartVersion(std::string_view packName);  // 0 when the name doesn't tell
float GetPackEndVersion(std::string_view packName);
int GetPackLevel(std::string_view packName);  // -1 when the name doesn't tell
int GetPackLangCode(std::string_view packName);

std::string GetPackTitle(std::string_view packName);  // in lower case, without its part: all parts have the same
bool IsPrepack(std::string_view packName);

float GetInfoFileVersion(std::string_view path);  // of "2.5[4].txt"; -1 when the name doesn't tell
int GetInfoFileLevel(std::string_view path);

Status GetStatus(std::string_view line);  // its values between TABs, in the order of old tools

// In the patched folder.
bool IsFirstPatch(const std::string& folder);                // no run has ended well so far
int GetLastVersionFromCacheList(const std::string& folder);  // -1 without "cachelist.txt"

// Folders that are named by versions, in the order of these.
std::vector<float> GetVersionDir(const std::string& folder);
float GetPreVersion(const std::vector<float>& versions, float version);  // the one before, 0 before the first
std::vector<float> GetEntryVers(const std::vector<float>& versions, float after, float upTo);

}  // namespace game::QPatch::Util
