/*
 * Replaces a string field with the text from a message.
 */
#include "net/Take.h"

#include "core/ByteText.h"

namespace game {

void Take(std::string& field, proto::Bytes text) {
    field = Util::GetString(text);
}

}  // namespace game
