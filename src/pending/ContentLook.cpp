#include "data/shown/ContentLook.h"

#include "pending/NotBuilt.h"

namespace game {

std::string Util::GetNameFrom(const ObjID&) {
    NotBuilt("Util::GetNameFrom");
    return {};
}
std::string Util::GetEquipmentName(std::string_view, bool, int) {
    NotBuilt("Util::GetEquipmentName");
    return {};
}
std::string Util::MakeEquipmentLVText(std::int64_t, bool) {
    NotBuilt("Util::MakeEquipmentLVText");
    return {};
}

}  // namespace game
