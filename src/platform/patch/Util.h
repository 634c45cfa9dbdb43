// Helpers for the patcher's tasks: digests, and what the name of a pack says.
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
// Reads the digests of many files while frames pass; empty for a missing file.
engine::Routine ReadDigests(std::vector<std::string> files, std::vector<std::string>& digests);

float GetPackStartVersion(std::string_view packName);  // 0 if the name has none
float GetPackEndVersion(std::string_view packName);
int GetPackLevel(std::string_view packName);  // -1 if the name has none
int GetPackLangCode(std::string_view packName);

std::string GetPackTitle(std::string_view packName);  // in lower case, without the part: the same for all parts
bool IsPrepack(std::string_view packName);

float GetInfoFileVersion(std::string_view path);  // of "2.5[4].txt"; -1 if the name has none
int GetInfoFileLevel(std::string_view path);

Status GetStatus(std::string_view line);  // line: values between TABs, in the order that old tools use

// `folder` is the patched folder.
bool IsFirstPatch(const std::string& folder);                // no run has succeeded so far
int GetLastVersionFromCacheList(const std::string& folder);  // -1 without "cachelist.txt"

// Folders that are named after versions, sorted by version.
std::vector<float> GetVersionDir(const std::string& folder);
float GetPreVersion(const std::vector<float>& versions, float version);  // the version before; 0 for the first one
std::vector<float> GetEntryVers(const std::vector<float>& versions, float after, float upTo);

}  // namespace game::QPatch::Util
