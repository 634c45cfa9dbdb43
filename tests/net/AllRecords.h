// Reads every message and record, and fills every request, by their generated names; ReadAll.cpp and FillAll.cpp say
// how.
#pragma once
#include <string>
#include <vector>

#include "net/messages/Record.h"
#include "net/messages/Request.h"

namespace game {

// Turns a record into text: "Kind=1 Name=[3,] Pos={X=1}". Fields that are 0 or empty are left out.
class RecordReader {
public:
    // The untyped pointer lets records of different types share one table, and Make fits its
    // signature. The pointer must lead to a record of the entry's own type, because Make casts it
    // without a check.
    struct Entry {
        const char* name;
        std::uint16_t index;
        std::string (*read)(const void* record);
    };
    static const std::vector<Entry> kAll;

    template <class Record>
    static std::string Make(const void* record) {
        // A reader of its own for each record keeps the text of an inner one apart from that
        // around it.
        RecordReader it;
        Visit(it, *static_cast<const Record*>(record));
        return it.m_text;
    }
    template <class Record>
    static void Visit(RecordReader& it, const Record& record);

    // Numbers pass through double, so bools, enums and integers are written alike: 1 becomes
    // "1.000000".
    template <class T>
    void Number(const char* name, T number) {
        if (static_cast<double>(number) != 0) Add(name, std::to_string(static_cast<double>(number)));
    }
    void Bytes(const char* name, proto::Bytes bytes) { Numbers(name, bytes); }
    // A 0 within a list is kept, unlike a field that is 0: the list 0, 3 reads
    // "[0.000000,3.000000,]".
    template <class List>
    void Numbers(const char* name, const List& list) {
        std::string text;
        for (const auto number : list) text += std::to_string(static_cast<double>(number)) + ",";
        if (!text.empty()) Add(name, "[" + text + "]");
    }
    // A record with nothing set gives "{}", which Add drops, so it reads the same as a missing
    // one.
    template <class T>
    void Record(const char* name, const T* record) {
        if (record) Add(name, "{" + Make<T>(record) + "}");
    }
    // Elements with nothing set stay as "{},", so their number still shows.
    template <class T>
    void Records(const char* name, const proto::List<T>& list) {
        std::string text;
        for (const T& record : list) text += "{" + Make<T>(&record) + "},";
        if (!text.empty()) Add(name, "[" + text + "]");
    }
    // Only the number of elements is told: two read "2.000000".
    void Unions(const char* name, const proto::List<proto::Record>& list) { Number(name, list.size()); }

private:
    void Add(const char* name, const std::string& text);

    std::string m_text;
};

// Gives each field a number that tells its slot, and each list two elements; records of records hold numbers only.
class RecordFiller {
public:
    // The outermost record has depth 0, and those at depth 2 get numbers only. The limit also ends
    // the recursion for records that contain their own type.
    static constexpr int kDepth = 2;
    struct Entry {
        const char* name;
        std::uint16_t index;
        std::vector<std::uint8_t> (*write)();
    };
    static const std::vector<Entry> kAll;

    template <class Record>
    static std::vector<std::uint8_t> Make() {
        Record record;
        Fill(record, 0);
        return ToBytes(record);
    }
    template <class Record>
    static void Visit(RecordFiller& it, Record& record);

    // Adding 1 keeps the field in slot 0 from being 0, which the reader would leave out. Numbers
    // are filled at any depth, and a bool becomes true.
    template <class T>
    void Number(int slot, request::Number<T>& number) {
        number = static_cast<T>(slot + 1);
    }
    // Bytes get a single element; Facts::Numbers has to do the same.
    void Bytes(int slot, request::Bytes& bytes) {
        if (m_depth < kDepth) bytes = std::vector{static_cast<std::uint8_t>(slot + 1)};
    }
    template <class T>
    void Numbers(int slot, std::vector<T>& list) {
        if (m_depth < kDepth) list = {static_cast<T>(slot + 1), static_cast<T>(1)};
    }
    void ID(int, ObjID& id) {
        if (m_depth < kDepth) id = ObjID(1, 2, 3);
    }
    void IDs(int, std::vector<ObjID>& list) {
        if (m_depth < kDepth) list = {ObjID(1, 2, 3), ObjID(1, 2, 3)};
    }
    template <class T>
    void Record(int, request::Given<T>& record) {
        if (m_depth >= kDepth) return;
        T filled;
        Fill(filled, m_depth + 1);
        record = std::move(filled);
    }
    template <class T>
    void Records(int, std::vector<T>& list) {
        if (m_depth >= kDepth) return;
        list.resize(2);
        for (T& record : list) Fill(record, m_depth + 1);
    }

private:
    // Each record gets its own filler, so the depth of the outer one holds while its remaining
    // fields are visited.
    template <class T>
    static void Fill(T& record, int depth) {
        RecordFiller it;
        it.m_depth = depth;
        Visit(it, record);
    }

    int m_depth = 0;
};

}  // namespace game
