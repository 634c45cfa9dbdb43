// Reads the binary form of tables (.qfb), a FlatBuffers buffer. A file may be damaged, so all positions are checked.
#include <flatbuffers/flatbuffers.h>

#include <cstring>
#include <stdexcept>

#include "core/QDebug.h"
#include "core/content/BuffProperties.h"
#include "core/content/ObjValue.h"
#include "data/loading/Parser.h"
#include "data/loading/TableData.h"
#include "data/rows/Periods.h"
#include "engine/Math.h"

namespace game {

namespace {

constexpr const char* kIdentifier = "QFBB";

// Thrown when a position in the file fails its check. LoadRows catches it for one row, LoadBinary
// for the root's fields and lists. Other exceptions pass through both.
struct Damaged : std::runtime_error {
    Damaged() : std::runtime_error("damaged") {}
};

class Record;

// A list in the file.
class Items {
public:
    Items() = default;
    Items(flatbuffers::Verifier& verifier, const std::uint8_t* vector, std::size_t itemSize) : m_verifier(&verifier) {
        // Covers the length and all `itemSize * length` bytes after it, so items below size() need
        // no further check. With a wrong `itemSize`, the wrong range would be checked.
        if (!verifier.VerifyVectorOrString(vector, itemSize)) throw Damaged();
        m_count = flatbuffers::ReadScalar<flatbuffers::uoffset_t>(vector);
        m_first = vector + sizeof(flatbuffers::uoffset_t);
    }

    std::size_t size() const { return m_count; }
    const std::uint8_t* Bytes() const { return m_first; }
    Record At(std::size_t place) const;
    std::string_view TextAt(std::size_t place) const;

private:
    const std::uint8_t* Target(std::size_t place) const {
        const std::uint8_t* const offset = m_first + place * sizeof(flatbuffers::uoffset_t);
        // An item is the distance from itself to its target. VerifyOffset returns 0 for a distance
        // of 0 as well as for one that leads out of the buffer. It says nothing about what stands
        // at the target, so Record and TextOf check that.
        const std::size_t distance = m_verifier->VerifyOffset(offset, 0);
        if (!distance) throw Damaged();
        return offset + distance;
    }

    flatbuffers::Verifier* m_verifier = nullptr;
    const std::uint8_t* m_first = nullptr;
    std::size_t m_count = 0;
};

std::string_view TextOf(flatbuffers::Verifier& verifier, const std::uint8_t* text) {
    // A text is checked as a list of single bytes. The view points into the file's memory, so a
    // text that must outlive it has to be copied, as ReadField does.
    const Items letters(verifier, text, 1);
    return {reinterpret_cast<const char*>(letters.Bytes()), letters.size()};
}

// A FlatBuffers table in the file: a row, or a value with several fields.
class Record {
public:
    Record(flatbuffers::Verifier& verifier, const std::uint8_t* table)
        : m_verifier(&verifier), m_table(reinterpret_cast<const flatbuffers::Table*>(table)) {
        // This checks the table's start and its list of field offsets, but no field. Field does
        // that when one is read.
        if (!verifier.VerifyTableStart(table)) throw Damaged();
        verifier.EndTable();  // records are read one by one, so there is no depth to count
    }

    // Null for a field that isn't there, which means 0, an empty text or an empty list.
    const std::uint8_t* Field(int slot, std::size_t size) const {
        // The table's list of offsets tells where a field lies: slot 3 is looked up at byte 4 + 3
        // * 2 = 10 of it. A slot past its end gives 0, just like an omitted field, so a file with
        // fewer columns can still be read.
        const auto offset = m_table->GetOptionalFieldOffset(flatbuffers::FieldIndexToOffset(slot));
        if (!offset) return nullptr;
        const auto* const field = reinterpret_cast<const std::uint8_t*>(m_table) + offset;
        if (!m_verifier->VerifyFromPointer(field, size)) throw Damaged();
        return field;
    }
    template <class T>
    T Get(int slot) const {
        T number{};
        // Copied by bytes, as the field of a damaged file may lie at an address that doesn't suit
        // T. Nothing is converted, so the field must be stored as wide as T.
        if (const auto* const field = Field(slot, sizeof(T))) std::memcpy(&number, field, sizeof(T));
        return number;
    }
    std::string_view Text(int slot) const {
        const std::uint8_t* const text = Target(slot);
        return text ? TextOf(*m_verifier, text) : std::string_view();
    }
    std::optional<Record> Child(int slot) const {
        const std::uint8_t* const table = Target(slot);
        return table ? std::optional(Record(*m_verifier, table)) : std::nullopt;
    }
    Items List(int slot, std::size_t itemSize = sizeof(flatbuffers::uoffset_t)) const {
        const std::uint8_t* const vector = Target(slot);
        return vector ? Items(*m_verifier, vector, itemSize) : Items();
    }

private:
    const std::uint8_t* Target(int slot) const {
        const std::uint8_t* const field = Field(slot, sizeof(flatbuffers::uoffset_t));
        if (!field) return nullptr;
        const std::size_t distance = m_verifier->VerifyOffset(field, 0);
        if (!distance) throw Damaged();
        return field + distance;
    }

    flatbuffers::Verifier* m_verifier;
    const flatbuffers::Table* m_table;
};

Record Items::At(std::size_t place) const {
    return Record(*m_verifier, Target(place));
}
std::string_view Items::TextAt(std::size_t place) const {
    return TextOf(*m_verifier, Target(place));
}

// Converting records to values

void Convert(const Record& record, ObjID& id) {
    id = ObjID(record.Get<std::uint64_t>(0), record.Get<std::int64_t>(1), record.Get<std::int64_t>(2));
}
void Convert(const Record& record, ObjValue& value) {
    value.ContentID = record.Get<std::uint64_t>(0);
    // The file has 64 bits for this number, but just the low 32 are kept: 4294967301 becomes 5.
    value.First = static_cast<std::int32_t>(record.Get<std::int64_t>(1));
    const Items numbers = record.List(2, sizeof(std::int32_t));
    value.Values.resize(numbers.size());
    // An absent list has a null pointer, which memcpy must not get even for 0 bytes.
    if (numbers.size()) std::memcpy(value.Values.data(), numbers.Bytes(), numbers.size() * sizeof(std::int32_t));
}
template <int length, class T, glm::qualifier quality>
void Convert(const Record& record, glm::vec<length, T, quality>& vector) {
    for (int i = 0; i < length; ++i) vector[i] = record.Get<T>(i);
}
// Years count from 1900, months from 0 and days from 1: 124, 0, 15 is January 15, 2024. A date
// that doesn't exist leaves `date` unchanged, and so does an empty record, as its day is 0.
void Convert(const Record& record, DateTime& date) {
    using namespace std::chrono;
    const auto number = [&](int slot, int first) { return std::int64_t{record.Get<std::int32_t>(slot)} + first; };
    const std::int64_t yearNumber = number(0, 1900), monthNumber = number(1, 1), dayNumber = number(2, 0);
    // Checked before the chrono types are made: they hold fewer bits, so a month like 257 could
    // turn into a valid one. February 30 passes here and is refused by ok() below.
    const bool fits =
        yearNumber > 0 && yearNumber < 10'000 && monthNumber > 0 && monthNumber < 13 && dayNumber > 0 && dayNumber < 32;
    if (!fits) return;
    const auto day = year(static_cast<int>(yearNumber)) / static_cast<int>(monthNumber) / static_cast<int>(dayNumber);
    if (day.ok()) date = sys_days(day);
}
void Convert(const Record& record, TimeSpan& time) {
    time = record.Get<std::int32_t>(0) * TimeSpan(1h) + record.Get<std::int32_t>(1) * TimeSpan(1min) +
           record.Get<std::int32_t>(2) * TimeSpan(1s);
}
template <class Period>
void ConvertPeriod(const Record& record, Period& period) {
    if (const auto start = record.Child(0)) Convert(*start, period.Start);
    if (const auto end = record.Child(1)) Convert(*end, period.End);
}
void Convert(const Record& record, DurDate& period) {
    ConvertPeriod(record, period);
}
void Convert(const Record& record, DurTime& period) {
    ConvertPeriod(record, period);
}
void Convert(const Record& record, DurWeek& period) {
    period.Start = static_cast<EnumDayOfWeek>(record.Get<std::int8_t>(0));
    period.End = static_cast<EnumDayOfWeek>(record.Get<std::int8_t>(1));
}
void Convert(const Record& record, BuffProperties& properties) {
    std::vector<ObjID> ids;
    const Items groups = record.List(0);
    for (std::size_t group = 0; group < groups.size(); ++group) {
        // Slot 1 of a group lists its members. Those of all groups go into one list in their
        // order: {a, b} and {c} give a, b, c.
        const Items members = groups.At(group).List(1);
        for (std::size_t i = 0; i < members.size(); ++i) Convert(members.At(i), ids.emplace_back());
    }
    properties = BuffProperties(ids);
}

// Columns

template <class T>
void ReadRecord(const Record& row, int slot, void* value) {
    if (const auto record = row.Child(slot)) Convert(*record, *static_cast<T*>(value));
}
template <class T>
void ReadPeriod(const Record& row, int slot, void* value) {
    const auto record = row.Child(slot);
    if (!record) return;
    T period;
    Convert(*record, period);
    // The row holds an optional period, so the record is converted on the side first. KeepPeriod
    // leaves the row's value alone if no date of a DurDate could be read.
    KeepPeriod(period, value);
}
template <class T>
void ReadRecords(const Record& row, int slot, void* value, TableArena& arena) {
    // Kept between calls, so that a list needn't allocate each time. The next call overwrites
    // these items, so the row must refer to the arena's copy.
    static thread_local std::vector<T> items;
    const Items records = row.List(slot);
    // Starts from fresh items: Convert can leave parts of a value alone, and those of an earlier
    // row would show through.
    items.assign(records.size(), T());
    for (std::size_t i = 0; i < items.size(); ++i) Convert(records.At(i), items[i]);
    *static_cast<List<T>*>(value) = arena.Copy(List<T>(items));
}
template <class T>
void ReadNumbers(const Record& row, int slot, void* value, TableArena& arena) {
    static thread_local std::vector<T> items;
    const Items numbers = row.List(slot, sizeof(T));
    items.resize(numbers.size());
    if (!items.empty()) std::memcpy(items.data(), numbers.Bytes(), items.size() * sizeof(T));
    const List<T> list = arena.Copy(List<T>(items));
    std::memcpy(value, &list, sizeof(list));  // a plain copy, as `value` may be a list of enums
}

// `value` must point to the C++ type that `column.type` stands for. A field that isn't in the file
// leaves numbers, enums, periods, objects and single records as they were, but makes a bool false
// and texts and lists empty.
void ReadField(const Record& row, const TableColumn& column, void* value, TableArena& arena) {
    const int slot = column.slot;
    switch (column.type) {
        case ColumnType::Bool:
            *static_cast<bool*>(value) = row.Get<std::uint8_t>(slot) != 0;
            return;
        case ColumnType::I8:
        case ColumnType::U8:
        case ColumnType::I16:
        case ColumnType::U16:
        case ColumnType::I32:
        case ColumnType::U32:
        case ColumnType::I64:
        case ColumnType::U64:
        case ColumnType::F32:
        case ColumnType::F64:
        case ColumnType::Enum:
            if (const auto* const field = row.Field(slot, SizeOfNumber(column.stored))) {
                // The file may store a number in fewer bytes than the row. NumberAt widens it by
                // its stored type, and the low bytes are copied: an I8 of -1 becomes an I32 of -1,
                // and a U8 of 200 stays 200. Floating-point numbers pass as mere bits, so they
                // must be stored in their own size.
                const std::int64_t bits = NumberAt(field, column.stored);
                std::memcpy(value, &bits, SizeOfNumber(column.type));
            }
            return;
        case ColumnType::Text:
            *static_cast<std::string_view*>(value) = arena.Copy(row.Text(slot));
            return;
        case ColumnType::Id:
            return ReadRecord<ObjID>(row, slot, value);
        case ColumnType::Vec2:
            return ReadRecord<engine::Vec2>(row, slot, value);
        case ColumnType::Vec3:
            return ReadRecord<engine::Vec3>(row, slot, value);
        case ColumnType::IVec3:
            return ReadRecord<glm::ivec3>(row, slot, value);
        case ColumnType::Date:
            return ReadPeriod<DurDate>(row, slot, value);
        case ColumnType::Time:
            return ReadPeriod<DurTime>(row, slot, value);
        case ColumnType::Week:
            return ReadPeriod<DurWeek>(row, slot, value);
        case ColumnType::Buffs:
            return ReadRecord<BuffProperties>(row, slot, value);
        case ColumnType::Object:
            if (const auto object = row.Child(slot)) column.readJson(object->Text(2), value);
            return;
        case ColumnType::I32s:
        case ColumnType::Enums:
            return ReadNumbers<std::int32_t>(row, slot, value, arena);
        case ColumnType::U16s:
            return ReadNumbers<std::uint16_t>(row, slot, value, arena);
        case ColumnType::U32s:
            return ReadNumbers<std::uint32_t>(row, slot, value, arena);
        case ColumnType::I64s:
            return ReadNumbers<std::int64_t>(row, slot, value, arena);
        case ColumnType::U64s:
            return ReadNumbers<std::uint64_t>(row, slot, value, arena);
        case ColumnType::F32s:
            return ReadNumbers<float>(row, slot, value, arena);
        case ColumnType::Texts: {
            const Items texts = row.List(slot);
            std::vector<std::string_view> items;
            // Each text is copied before the list, and equal texts share memory. Equal lists thus
            // have equal bytes, pointers included, so the arena can share the lists too.
            for (std::size_t i = 0; i < texts.size(); ++i) items.push_back(arena.Copy(texts.TextAt(i)));
            *static_cast<List<std::string_view>*>(value) = arena.Copy(List<std::string_view>(items));
            return;
        }
        case ColumnType::Ids:
            return ReadRecords<ObjID>(row, slot, value, arena);
        case ColumnType::ObjValues:
            return ReadRecords<ObjValue>(row, slot, value, arena);
        case ColumnType::Vec3s:
            return ReadRecords<engine::Vec3>(row, slot, value, arena);
        case ColumnType::Times:
            return ReadRecords<DurTime>(row, slot, value, arena);
        case ColumnType::Weeks:
            return ReadRecords<DurWeek>(row, slot, value, arena);
        case ColumnType::Joined:
            return;
    }
}

}  // namespace

static void LoadRows(TableData& data, const TableLayout& layout, std::size_t number, const Items& records) {
    const TableSection& section = layout.sections[number];
    // `first` can't move later, so there must be room for all records from the start, even if some
    // are dropped.
    auto rows = std::make_unique<SectionRows>(layout, number, records.size());
    Parser::Place where(layout.name, section.name);
    std::vector<std::uint32_t> places;
    for (std::size_t i = 0; i < records.size(); ++i) {
        where.row = i;
        std::byte* const columns = rows->MakeNext();
        try {
            const Record record = records.At(i);
            for (const TableColumn& column : section.columns) {
                where.column = column.name;
                ReadField(record, column, columns + column.offset, data.arena);
            }
        } catch (const Damaged&) {
            QDebug::LogError("Load Failed! table row data is null! - {0}.{1}{2}", layout.name, section.name,
                             Parser::PlaceText());
            continue;
        }
        where.column = {};
        // `places` gets one entry for each kept row, in the order of the rows: if record 1 of the
        // records 0 to 2 is damaged, it is {0, 2}. The column was cleared before, as this step
        // concerns the whole row.
        if (rows->KeepNext(data.arena)) places.push_back(static_cast<std::uint32_t>(i));
    }
    data.Keep(std::move(rows), places, false);
}

// Checks the identifier, then reads the constants from the root table and the sections from its
// lists of records. LoadRows deals with damage inside a record. Damage to the root, a constant or
// a list itself ends the load, and sections read before stay in `data`.
bool LoadBinary(TableData& data, const TableLayout& layout, std::string_view content, std::string_view path) {
    const auto* const bytes = reinterpret_cast<const std::uint8_t*>(content.data());
    const std::size_t size = content.size();
    const auto fail = [&](std::string_view why) {
        QDebug::LogError("Load Failed! - {0}{1}", path, why);
        return false;
    };
    constexpr std::size_t kHeader =
        sizeof(flatbuffers::uoffset_t) + flatbuffers::FlatBufferBuilder::kFileIdentifierLength;
    // The size comes first, as the identifier is compared without a check of bounds. The root's
    // offset and the identifier take 4 bytes each, so kHeader is 8.
    if (size < kHeader || !flatbuffers::BufferHasIdentifier(bytes, kIdentifier)) return fail(" has not identifier!");

    // Without limits: records are read one by one, and each damaged one would count as a level for good.
    constexpr auto kNoLimit = std::numeric_limits<flatbuffers::uoffset_t>::max();
    flatbuffers::Verifier verifier(bytes, size, kNoLimit, kNoLimit);
    // Names the part being read for the message in the catch below, so it must change before a
    // section is read.
    std::string_view section = "CONST";
    try {
        const std::size_t start = verifier.VerifyOffset(0);
        if (!start) return fail(" table is null!");
        const Record root(verifier, bytes + start);
        // The constants may still hold values of an earlier load, and ReadField leaves a number
        // alone if the file omits it.
        if (!layout.constants.empty()) ResetConstants(layout);
        for (const TableColumn& constant : layout.constants) {
            std::byte* const value = static_cast<std::byte*>(layout.constantValues) + constant.offset;
            ReadField(root, constant, value, data.arena);
            // The text lies in this table's arena and is freed with it, while the constants live
            // on.
            if (constant.type == ColumnType::Text) KeepConstantText(*reinterpret_cast<std::string_view*>(value));
        }
        for (std::size_t i = 0; i < layout.sections.size(); ++i) {
            section = layout.sections[i].name;
            // A section that isn't in the file gives an empty list. It still goes through LoadRows
            // and gets its SectionRows, without rows.
            LoadRows(data, layout, i, root.List(layout.sections[i].slot));
        }
    } catch (const Damaged&) {
        return fail(" : [" + std::string(section) + "] Section");
    }
    return true;
}

}  // namespace game
