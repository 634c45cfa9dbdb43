// The languages and nations by which players find a guild.
#pragma once
#include <span>
#include <string>

#include "core/EnumsFwd.h"

namespace game::Util {

std::span<const eLANGUAGE_CODE> GetGuildUseLanguageTypeList();  // languages that a guild can choose, in display order
std::string GetLanguageName(int language);                      // 0: all languages
int GetNationalityOfPhone();
int GetLocalSelectedNationalityType();  // nation for the list of guilds: the player's last choice, or else the phone's

}  // namespace game::Util
