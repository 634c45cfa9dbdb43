// Messages for the battle library and the server, written by hand with the fields in the order that they want.
#pragma once
#include <flatbuffers/flatbuffer_builder.h>

#include <cstdint>
#include <variant>
#include <vector>

namespace game {

// Writes records by hand, each field as wide as the schema has it.
struct Hand {
    using Made = flatbuffers::Offset<void>;
    struct Field {
        int slot;
        std::variant<std::int64_t, std::int32_t, float, Made, std::int16_t, bool> value;
    };
    flatbuffers::FlatBufferBuilder builder;

    Made Record(const std::vector<Field>& fields) {  // wide fields come first, those of one width by their slots
        const auto start = builder.StartTable();
        for (const std::size_t width : {8, 4, 2, 1}) {
            for (auto field = fields.rbegin(); field != fields.rend(); ++field) {
                const auto place = flatbuffers::FieldIndexToOffset(static_cast<flatbuffers::voffset_t>(field->slot));
                std::visit(
                    [&](auto value) {
                        if constexpr (std::is_same_v<decltype(value), Made>) {
                            if (width == 4) builder.AddOffset(place, value);
                        } else if (sizeof value == width) {
                            builder.AddElement(place, value, {});
                        }
                    },
                    field->value);
            }
        }
        return builder.EndTable(start);
    }
    template <class T>
    Made List(const std::vector<T>& items) {
        return builder.CreateVector(items).o;
    }
    Made Nothing() { return List<Made>({}); }
    Made Vector(float x, float y, float z) { return Record({{0, x}, {1, y}, {2, z}}); }
    Made ID(std::int64_t contentID, std::int64_t databaseID = 0) { return Record({{0, contentID}, {1, databaseID}}); }
    Made IDs(std::int64_t contentID) { return List<Made>({ID(contentID)}); }
    std::vector<std::uint8_t> Finish(Made root) {
        builder.Finish(root);
        return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
    }
};
inline constexpr std::int64_t Content(std::int64_t category, std::int64_t x, std::int64_t z) {
    return category * 1'000'000'000'000'000 + x * 10'000'000'000 + z;
}

}  // namespace game
