// What an outpost takes, as its windows list it; and whether it may bear a name.
#pragma once
#include "ui/sheets/NeedSheet.h"

namespace game {

Need OutpostNeed(const ObjID& id, std::string_view slash);  // between what he has and what it takes

enum class NameFault { None, Length, Letters };
NameFault FaultOfOutpostName(const std::string& name);  // but for words that are banned

}  // namespace game
