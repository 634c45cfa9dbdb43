// Lists what an outpost costs and requires, and checks an outpost's name.
#pragma once
#include "ui/sheets/NeedSheet.h"

namespace game {

Need OutpostNeed(const ObjID& id, std::string_view slash);  // slash: between the owned and the needed amount

enum class NameFault { None, Length, Letters };
NameFault FaultOfOutpostName(const std::string& name);  // doesn't look for banned words

}  // namespace game
