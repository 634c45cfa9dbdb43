/*
 * Writes requests as FlatBuffers messages. Build clears the builder, lets the given function write
 * the message through a Writer, and finishes the buffer with the offset returned. Texts, lists and
 * inner records must be made before Begin, because the library allows no other object to be built
 * inside an open table.
 */
#include "net/messages/Request.h"

#include <flatbuffers/flatbuffer_builder.h>

#include "core/text/Text.h"
#include "net/messages/RequestWriter.h"

namespace game {

MessageBuilder::MessageBuilder(std::size_t size) : m_builder(new flatbuffers::FlatBufferBuilder(size)) {}
MessageBuilder::~MessageBuilder() = default;

// The span points into the builder's own buffer, so the next Build makes it invalid.
std::span<const std::uint8_t> MessageBuilder::Build(const void* message,
                                                    request::Offset (*write)(const void*, request::Writer&)) {
    m_builder->Clear();
    request::Writer writer(*m_builder);
    m_builder->Finish(flatbuffers::Offset<void>(write(message, writer).back));
    return {m_builder->GetBufferPointer(), m_builder->GetSize()};
}

}  // namespace game

namespace game::request {

// Writes UTF-16 with the low byte first and a closing zero unit: "A" becomes 41 00 00 00 in hex.
static std::vector<std::uint8_t> TextBytes(std::string_view text) {
    std::vector<std::uint8_t> bytes;
    for (const char16_t unit : ToUtf16(text) + u'\0') {
        bytes.push_back(static_cast<std::uint8_t>(unit));
        bytes.push_back(static_cast<std::uint8_t>(unit >> 8));
    }
    return bytes;
}
Bytes::Bytes(std::string_view text) : Bytes(TextBytes(text)) {}

Offset Writer::Make(const Bytes& bytes) {
    // Bytes that weren't given produce no vector, which differs from an empty one.
    return bytes.m_given ? Offset{m_builder.CreateVector(bytes.m_bytes).o} : Offset();
}
template <class T>
Offset Writer::MakeNumbers(const std::vector<T>& numbers) {
    return {m_builder.CreateVector(numbers).o};
}
Offset Writer::Make(const std::vector<Offset>& records) {
    std::vector<flatbuffers::Offset<void>> offsets;
    for (const Offset record : records) offsets.emplace_back(record.back);
    return {m_builder.CreateVector(offsets).o};
}

// Slot 0 becomes 4 and slot 2 becomes 8, the places where Record looks for them.
static flatbuffers::voffset_t Place(int slot) {
    return flatbuffers::FieldIndexToOffset(static_cast<flatbuffers::voffset_t>(slot));
}
void Writer::Begin() {
    m_start = m_builder.StartTable();
}
template <class T>
void Writer::Add(int slot, T number) {
    using Stored = std::conditional_t<std::is_same_v<T, bool>, std::uint8_t, T>;
    // A number equal to 0 is left out, and a reader gets 0 for the absent field.
    m_builder.AddElement<Stored>(Place(slot), number, 0);
}
void Writer::Add(int slot, Offset made) {
    // No written object has offset 0, so it can stand for an absent field.
    if (made.back) m_builder.AddOffset(Place(slot), flatbuffers::Offset<void>(made.back));
}
Offset Writer::End() {
    return {m_builder.EndTable(m_start)};
}

#define NUMBER(T)                             \
    template void Writer::Add(int, T number); \
    template Offset Writer::MakeNumbers(const std::vector<T>&);
// The templates are defined in this source file, so a number type used elsewhere needs its line
// here.
NUMBER(bool)
NUMBER(std::int8_t)
NUMBER(std::uint8_t)
NUMBER(std::int16_t)
NUMBER(std::uint16_t)
NUMBER(std::int32_t)
NUMBER(std::uint32_t)
NUMBER(std::int64_t)
NUMBER(std::uint64_t)
NUMBER(float)
NUMBER(double)
#undef NUMBER

Offset Writer::Make(const ObjID& id) {
    // The slot numbers decide which field is which, not the order of the calls.
    Begin();
    Add(2, id.ReservedID());
    Add(1, id.DatabaseID());
    Add(0, id.ContentID());
    return End();
}

}  // namespace game::request
