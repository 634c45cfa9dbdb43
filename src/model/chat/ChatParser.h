// From what came to what players read: notices are a text key with parameters, and "<12,34>" is a place on the field.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/FieldCell.h"
#include "model/chat/ChatObj.h"

namespace game::ChatParser {

ChatText ParseMSG(const ChatObj& chat);

struct Place {  // in a text
    std::size_t at = 0, length = 0;
    std::string_view x, y;
};
std::optional<Place> FindPlace(std::string_view text);  // the first one

// What tells others of a place, or of what stands there.
std::string GenerateShareMsg(const ObjID& target, int level, std::string_view guildNick, std::string_view name,
                             const FieldCell& place);

}  // namespace game::ChatParser
