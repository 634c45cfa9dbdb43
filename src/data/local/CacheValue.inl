// How CacheValue stores its values. Only files that define such values include this.
#include "core/ObjID.h"
#include "data/local/CacheValue.h"
#include "data/local/PlayerPrefsX.h"

namespace game {

template <class T>
T ReadStored(const std::string& key, const T& defaultValue) {
    if constexpr (std::is_same_v<T, ObjID>) {
        const auto words = PlayerPrefsX::GetInt64Array(key);
        return words.size() < 2 ? defaultValue : ObjID(static_cast<std::uint64_t>(words[0]), words[1]);
    } else if constexpr (JsonMap<T>) {
        return PlayerPrefsX::GetDictionary<T>(key).value_or(defaultValue);
    } else if constexpr (std::is_constructible_v<FormatArgument, const T&>) {
        return PlayerPrefsX::GetData(key, defaultValue);
    } else {
        return Util::JsonToObject<T>(PlayerPrefsX::GetString(key)).value_or(defaultValue);
    }
}

template <class T>
void WriteStored(const std::string& key, const T& value) {
    if constexpr (std::is_same_v<T, ObjID>) {
        PlayerPrefsX::SetData(key, std::vector{static_cast<std::int64_t>(value.ContentID()),
                                               static_cast<std::int64_t>(value.DatabaseID())});
    } else if constexpr (JsonMap<T>) {
        PlayerPrefsX::SetDictionary(key, value);
    } else if constexpr (std::is_constructible_v<FormatArgument, const T&>) {
        PlayerPrefsX::SetData(key, value);
    } else {
        PlayerPrefsX::SetData(key, Util::ObjectToJson(value));
    }
}

template <class T>
void CacheValue<T>::Refresh() const {
    m_value = ReadStored(KeyFullName(), DefaultValue);
    m_epoch = Epoch();
}

template <class T>
void CacheValue<T>::SetValue(Argument value) {
    const T before = m_written ? Value() : T();
    WriteStored(KeyFullName(), T(value));
    m_value = T(value);
    m_epoch = Epoch();
    if (m_written) m_written(before);
}

}  // namespace game
