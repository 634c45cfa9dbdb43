/*
 * Looks up message types in generated tables and verifies received FlatBuffers data against the
 * shapes in them. One recursive walker serves every message: Message follows the first offset,
 * Record goes through a table's fields, Field checks a number or a list, and Target follows an
 * offset to the next record. The first failed check ends the whole walk with false.
 */
#include "net/messages/Protocol.h"

#include <flatbuffers/table.h>

#include "core/EnumNames.h"
#include "net/messages/ProtocolFacts.h"

namespace game {
namespace {

using flatbuffers::ReadScalar;
using flatbuffers::uoffset_t;

struct RecordVerifier {
    flatbuffers::Verifier verifier;

    bool Message(std::uint16_t record, const std::uint8_t* bytes) { return Target(Shape::Record, record, bytes, 0); }

    bool Record(std::uint16_t record, const std::uint8_t* at) {
        if (!verifier.VerifyTableStart(at)) return false;
        const auto* const table = reinterpret_cast<const flatbuffers::Table*>(at);
        // Slots are places in the table's list of offsets: the first field has 4, the second 6,
        // the third 8. The shapes must therefore keep the order of the fields.
        flatbuffers::voffset_t slot = 4;
        const std::uint8_t* kinds = nullptr;  // the previous field; before a union, it holds the union's kind
        for (const FieldShape& field : kRecordShapes[record]) {
            const auto offset = table->GetOptionalFieldOffset(slot);
            slot += 2;
            // Each field becomes the possible kind of the next one, also when it is absent, so
            // that a union never takes its kind from an earlier field.
            const std::uint8_t* const before = std::exchange(kinds, offset ? at + offset : nullptr);
            if (offset && !Field(field, at + offset, field.shape == Shape::Union ? before : nullptr)) return false;
        }
        return verifier.EndTable();
    }

    bool Field(const FieldShape& field, const std::uint8_t* at, const std::uint8_t* kinds) {
        if (!field.list && field.shape == Shape::Number) return verifier.VerifyFromPointer(at, field.what);
        if (!field.list) return Target(field.shape, field.what, at, kinds ? *kinds : 0);
        const uoffset_t offset = verifier.VerifyOffset(at, 0);
        if (!offset) return false;
        const std::uint8_t* const list = at + offset;
        const bool numbers = field.shape == Shape::Number;
        if (!verifier.VerifyVectorOrString(list, numbers ? field.what : sizeof(uoffset_t))) return false;
        if (numbers) return true;
        const auto size = ReadScalar<uoffset_t>(list);
        if (field.shape == Shape::Union) {
            // Without kinds, only an empty list of unions can be accepted.
            if (!kinds) return size == 0;
            kinds += ReadScalar<uoffset_t>(kinds);
            // Each element reads its own kind below, so a shorter list of kinds would be read past
            // its end.
            if (ReadScalar<uoffset_t>(kinds) != size) return false;
            kinds += sizeof(uoffset_t);
        }
        for (uoffset_t i = 0; i < size; ++i) {
            // The count takes the first four bytes, so element 0 lies at byte 4 and element 1 at
            // byte 8.
            const std::uint8_t* const element = list + sizeof(uoffset_t) * (i + 1);
            if (!Target(field.shape, field.what, element, kinds ? kinds[i] : 0)) return false;
        }
        return true;
    }

    bool Target(Shape shape, std::uint16_t what, const std::uint8_t* at, std::uint8_t kind) {
        const uoffset_t offset = verifier.VerifyOffset(at, 0);
        if (!offset) return false;
        if (shape == Shape::Record) return Record(what, at + offset);
        const auto members = kUnionMembers[what];
        // A kind that isn't listed here is never read, so it needs no check.
        return kind == 0 || kind > members.size() || Record(members[kind - 1u], at + offset);
    }
};

}  // namespace

const MessageType* FindMessageType(ePACKET_ID id) {
    // A binary search, which relies on the table being sorted by id.
    const auto found = std::ranges::lower_bound(kMessageTypes, id, {}, &MessageType::id);
    return found != kMessageTypes.end() && found->id == id ? &*found : nullptr;
}

const MessageType* FindMessageType(std::uint16_t record) {
    // The table isn't sorted by record, so this search goes through it one by one.
    const auto found = std::ranges::find(kMessageTypes, record, &MessageType::record);
    return found != kMessageTypes.end() ? &*found : nullptr;
}

std::vector<ePACKET_ID> AnswersOf(ePACKET_ID request) {
    std::vector<ePACKET_ID> answers;
    const std::string_view name = EnumName(request);
    if (!name.ends_with("_REQ")) return answers;
    // Cuts only the last three letters and keeps the underscore: GS_LOGIN_REQ becomes GS_LOGIN_,
    // then GS_LOGIN_ACK and GS_LOGIN_NFY are tried.
    const std::string stem(name.substr(0, name.size() - 3));
    for (const char* const ending : {"ACK", "NFY"}) {
        if (const auto answer = ParseEnum<ePACKET_ID>(stem + ending)) answers.push_back(*answer);
    }
    return answers;
}

bool Verify(ePACKET_ID id, std::span<const std::uint8_t> bytes) {
    const MessageType* const type = FindMessageType(id);
    return type && VerifyRecord(type->record, bytes);
}

bool VerifyRecord(std::uint16_t record, std::span<const std::uint8_t> bytes) {
    constexpr std::size_t kMaxSize = FLATBUFFERS_MAX_BUFFER_SIZE - 1;
    // Refuses oversized input before the library's verifier is made. Empty input fails later, at
    // the first offset.
    if (bytes.size() > kMaxSize) return false;
    flatbuffers::Verifier::Options options;
    options.check_alignment = false;  // reading copies the numbers
    return RecordVerifier{flatbuffers::Verifier(bytes.data(), bytes.size(), options)}.Message(record, bytes.data());
}

const void* Root(std::span<const std::uint8_t> bytes) {
    // The first four bytes hold the distance to the root table: 12 there means that it starts at
    // byte 12.
    return bytes.data() + ReadScalar<uoffset_t>(bytes.data());
}

}  // namespace game
