/*
 * Decodes the UTF-16 text of a message with Util::GetString and replaces what the string held
 * before.
 */
#include "net/messages/Take.h"

#include "core/text/ByteText.h"

namespace game {

void Take(std::string& field, proto::Bytes text) {
    field = Util::GetString(text);
}

}  // namespace game
