// Turns received messages into the text that players read. A notice is a text key with parameters, and "<12,34>" is a
// place on the field map.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/FieldCell.h"
#include "model/chat/ChatObj.h"

namespace game::ChatParser {

ChatText ParseMSG(const ChatObj& chat);

struct Place {  // a "<12,34>" found in a text
    std::size_t at = 0, length = 0;
    std::string_view x, y;
};
std::optional<Place> FindPlace(std::string_view text);  // the first one

// The message that shares a place, or the object that stands there, with other players.
std::string GenerateShareMsg(const ObjID& target, int level, std::string_view guildNick, std::string_view name,
                             const FieldCell& place);

}  // namespace game::ChatParser
