// A section of data text: rows, or "key = value" lines, without comments and blank lines.
//
// Keys ignore letter case. If no line has exactly the wanted key, the first key that begins with it counts: "port"
// finds "PortList=x".
#pragma once
#include <span>
#include <stdexcept>
#include <utility>

#include "data/settings/NDataRow.h"

namespace game {

struct NoKeyDataException : std::runtime_error {  // its constructor logs it
    NoKeyDataException(std::string_view fileName, std::string_view sectionName, std::string_view keyName);
};

class NDataSection {
public:
    NDataSection(std::string fileName, std::string sectionName) noexcept  // a section that the text doesn't have
        : m_fileName(std::move(fileName)), m_sectionName(std::move(sectionName)) {}
    NDataSection(std::string fileName, std::string sectionName, std::span<const NDataRow> rows)
        : m_fileName(std::move(fileName)), m_sectionName(std::move(sectionName)), m_rows(rows), m_found(true) {}

    explicit operator bool() const { return m_found; }
    const std::string& SectionName() const { return m_sectionName; }
    int DataCount() const { return static_cast<int>(m_rows.size()); }
    auto begin() const { return m_rows.begin(); }
    auto end() const { return m_rows.end(); }
    std::string SectionString() const;  // its lines as they were written, each with a line break

    // These throw if the key is missing. operator[] also does when its result is used as a type that doesn't fit.
    NDataStr operator[](std::string_view keyName) const;
    template <DataValue T>
    T ReadKeyData(std::string_view keyName) const {
        return Lenient<T>((*this)[keyName].str);
    }
    template <DataValue T>
    T ReadKeyDataNoException(std::string_view keyName, T defaultValue = T()) const {
        const auto value = FindKey(keyName);
        return value ? Lenient<T>(*value) : std::move(defaultValue);
    }
    std::vector<std::pair<std::string_view, std::string_view>> KeyData() const;  // all keys and values, in their order

private:
    std::optional<std::string_view> FindKey(std::string_view keyName) const;
    static bool IsOn(std::string_view value);  // true for "true" anywhere in it, and for numbers except 0
    template <class T>
    static T Lenient(std::string_view value) {  // 0 if the value isn't a number
        if constexpr (std::same_as<T, bool>) {
            return IsOn(value);
        } else {
            return ParseData<T>(value).value_or(T());
        }
    }

    std::string m_fileName;
    std::string m_sectionName;
    std::span<const NDataRow> m_rows;
    bool m_found = false;
};

}  // namespace game
