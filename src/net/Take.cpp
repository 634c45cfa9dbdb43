#include "net/Take.h"

#include "core/Text.h"

namespace game {

// Servers differ in how many zeros they put around a text.
void Take(std::string& field, proto::Bytes text) {
    std::u16string units(text.size() / 2, u'\0');
    std::memcpy(units.data(), text.data(), units.size() * 2);
    const auto begin = units.find_first_not_of(u'\0');
    field = begin == units.npos
                ? std::string()
                : FromUtf16(std::u16string_view(units).substr(begin, units.find_last_not_of(u'\0') + 1 - begin));
}

}  // namespace game
