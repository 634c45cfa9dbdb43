// A set of flags in one number, used by mask or by index. An index counts modulo 32 (in a LongFlag modulo 64), and a
// bit beyond the number's width stays off.
#pragma once
#include <concepts>
#include <cstdint>

namespace game {

// The Get methods return a changed number and leave the set as it is; On, Off and their like store
// it as well. Those return a copy, so in flags.On(1).On(2) only the first call changes flags.
template <std::unsigned_integral T>
struct BitFlag {
    static constexpr int BITCOUNT = sizeof(T) * 8;
    // ~ widens a narrow type to int, so the cast is needed to get back to its width: 255 for a
    // ByteFlag.
    static constexpr T ALL = static_cast<T>(~T());

    T source = 0;

    constexpr BitFlag() = default;
    constexpr BitFlag(T flag) : source(flag) {}
    constexpr operator T() const { return source; }

    constexpr T AsOn(T flag) const { return source & flag; }
    constexpr T GetOn(T flag) const { return source | flag; }
    // Flags that are already off stay off: 7 without 2 gives 5, and 5 without 2 is still 5.
    constexpr T GetOff(T flag) const { return source & static_cast<T>(~flag); }
    constexpr T GetTurn(T flag, bool on) const { return on ? GetOn(flag) : GetOff(flag); }
    constexpr T GetToggle(T flag) const { return source ^ flag; }
    constexpr T GetIndexedOn(int index) const { return GetOn(Mask(index)); }
    constexpr T GetIndexedOff(int index) const { return GetOff(Mask(index)); }
    constexpr T GetIndexedTurn(int index, bool on) const { return GetTurn(Mask(index), on); }
    constexpr T GetIndexedToggle(int index) const { return GetToggle(Mask(index)); }

    constexpr BitFlag On(T flag) { return source = GetOn(flag); }
    constexpr BitFlag Off(T flag) { return source = GetOff(flag); }
    constexpr BitFlag Turn(T flag, bool on) { return source = GetTurn(flag, on); }
    constexpr BitFlag Toggle(T flag) { return source = GetToggle(flag); }
    constexpr BitFlag IndexedOn(int index) { return On(Mask(index)); }
    constexpr BitFlag IndexedOff(int index) { return Off(Mask(index)); }
    constexpr BitFlag IndexedTurn(int index, bool on) { return Turn(Mask(index), on); }
    constexpr BitFlag IndexedToggle(int index) { return Toggle(Mask(index)); }
    constexpr BitFlag Clear() { return source = 0; }
    constexpr BitFlag Full() { return source = ALL; }

    constexpr bool IsClear() const { return source == 0; }
    constexpr bool IsFull() const { return source == ALL; }
    constexpr bool IsOn(T flag) const { return AsOn(flag) != 0; }  // at least one of them
    constexpr bool IsOff(T flag) const { return AsOn(flag) == 0; }
    // With source 5, IsOn(6) is true because 4 is shared, but this is false because 2 is missing.
    // Without the test for 0, an empty mask would count as on.
    constexpr bool IsOnExactly(T flag) const { return flag != 0 && AsOn(flag) == flag; }  // all of them
    constexpr bool IsIndexedOn(int index) const { return IsOn(Mask(index)); }

private:
    static constexpr T Mask(int index) {
        // The shift is done in 64 bits and then cut to T. In an IntFlag index 33 becomes 1 and
        // gives mask 2; in a ByteFlag index 9 gives 512, which is cut to 0, so turning it on
        // changes nothing.
        return static_cast<T>(std::uint64_t(1) << (index & (sizeof(T) == 8 ? 63 : 31)));
    }
};

using ByteFlag = BitFlag<std::uint8_t>;
using ShortFlag = BitFlag<std::uint16_t>;
using IntFlag = BitFlag<std::uint32_t>;
using LongFlag = BitFlag<std::uint64_t>;

}  // namespace game
