// What the patcher's tasks share: digests, and what the name of a pack tells.
//
// A pack is called "[pre]FROM_TO[LEVEL](LANGUAGE),PART.zip"; all but the two versions may be missing.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game::QPatch::Util {

Result<std::string> GetMD5(const std::string& path);  // 32 digits in lower case

float GetPackStartVersion(std::string_view packName);  // 0 when the name doesn't tell
float GetPackEndVersion(std::string_view packName);
int GetPackLevel(std::string_view packName);  // -1 when the name doesn't tell
int GetPackLangCode(std::string_view packName);

std::string GetPackTitle(std::string_view packName);  // in lower case, without its part: all parts have the same
bool IsPrepack(std::string_view packName);

}  // namespace game::QPatch::Util
