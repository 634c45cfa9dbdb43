// A value of LocalData. It is read from the store on first use and then cached. Changes are stored at once.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

namespace game {

// What a value belongs to: the device, a login server, an account on that server, or a player of that account.
enum class LocalScope : std::uint8_t { Common, Auth, Account, User };

class CacheValueBase {
public:
    CacheValueBase(const CacheValueBase&) = delete;
    CacheValueBase& operator=(const CacheValueBase&) = delete;

    std::string_view Key() const { return m_key; }
    std::string KeyFullName() const;  // the key together with the names of the current server, account or player
    static void Forget(LocalScope scope) { ++s_epochs[static_cast<int>(scope)]; }  // the next use reads the store

protected:
    CacheValueBase(LocalScope scope, std::string_view key) : m_key(key), m_scope(scope) {}
    bool Initialized() const { return m_epoch == Epoch(); }
    std::uint32_t Epoch() const { return s_epochs[static_cast<int>(m_scope)]; }

    std::string_view m_key;
    LocalScope m_scope;
    mutable std::uint32_t m_epoch = 0;  // the scope's epoch in which the value was read

private:
    static inline std::uint32_t s_epochs[] = {1, 1, 1, 1};
};

template <class T>
class CacheValue : public CacheValueBase {
    using Argument = std::conditional_t<std::is_same_v<T, std::string>, std::string_view, const T&>;

public:
    CacheValue(LocalScope scope, std::string_view key, T defaultValue)
        : CacheValueBase(scope, key), DefaultValue(std::move(defaultValue)) {}
    CacheValue(LocalScope scope, std::string_view, T defaultValue, const char* key)
        : CacheValue(scope, key, std::move(defaultValue)) {}
    CacheValue(LocalScope scope, std::string_view key, T defaultValue, void (*written)(const T& before))
        : CacheValue(scope, key, std::move(defaultValue)) {
        m_written = written;
    }

    T DefaultValue;  // the value while nothing is stored
    const T& Value() const {
        if (!Initialized()) Refresh();
        return m_value;
    }
    operator const T&() const { return Value(); }
    operator std::string_view() const requires std::is_same_v<T, std::string> { return Value(); }
    bool operator==(std::string_view text) const requires std::is_same_v<T, std::string> { return Value() == text; }

    void operator=(Argument value) { SetValue(value); }
    void SetValue(Argument value);
    void Refresh() const;  // reads the value from the store again

private:
    void (*m_written)(const T& before) = nullptr;
    mutable T m_value{};
};

}  // namespace game
