// Copies a field of a message into a variable: numbers, flags, enums, texts, ids, and lists of these. A field that the
// message leaves out clears the variable.
//     Take(Name, record.Name());
//     const auto ids = Taken<std::vector<ObjID>>(message.NewMarkID());
#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/ObjID.h"
#include "net/messages/Record.h"

namespace game {

template <class To, class From>
requires std::is_arithmetic_v<From>
void Take(To& field, From number) {
    if constexpr (std::is_same_v<To, bool>) {
        field = number != 0;
    } else {
        field = static_cast<To>(number);
    }
}
template <ObjRecord Record>
void Take(ObjID& field, const Record* id) {
    field = ObjID(id);
}
template <ObjRecord Record>
void Take(ObjID& field, const Record& id) {
    field = ObjID(id);
}
void Take(std::string& field, proto::Bytes text);  // UTF-16; the key of a login answer needs Util::GetAnsiString
inline void Take(std::vector<std::uint8_t>& field, proto::Bytes bytes) {
    field.assign(bytes.begin(), bytes.end());
}
template <class To, class From>
void Take(std::vector<To>& field, const proto::List<From>& list) {
    field.clear();
    field.reserve(list.size());
    for (const auto& element : list) Take(field.emplace_back(), element);
}

template <class To, class From>
To Taken(const From& field) {
    To taken{};
    Take(taken, field);
    return taken;
}

}  // namespace game
