// The languages and nations by which players find a guild.
#pragma once
#include <span>
#include <string>

#include "core/EnumsFwd.h"

namespace game::Util {

std::span<const eLANGUAGE_CODE> GetGuildUseLanguageTypeList();  // that a guild can choose, in the order to show them
std::string GetLanguageName(int language);                      // 0: all
int GetNationalityOfPhone();
int GetLocalSelectedNationalityType();  // what the list of guilds shows: the player's last choice, or his phone's
                                        // nation

}  // namespace game::Util
