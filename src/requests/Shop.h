// Requests about purchases.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendGS_HERO_PIECE_PURCHASE_REQ(std::int64_t heroKind, std::int64_t productKind);

}  // namespace game::SendHandle
