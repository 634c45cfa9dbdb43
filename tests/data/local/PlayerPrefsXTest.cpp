/*
 * Covers the layer that stores typed values as encrypted text: what is written comes back after a
 * restart, and text that doesn't fit the wanted type gives the caller's default. Some tests go
 * past this layer to the engine's preferences or the raw file, to plant damage or to see what
 * reaches the disk. A mismatched cipher entry is treated differently from a damaged value: it
 * throws instead of falling back.
 */
#include "core/Enums.h"
#include "data/LocalStore.h"
#include "data/local/Encryption.h"
#include "data/local/PlayerPrefsX.h"
#include "engine/Log.h"

namespace game {
namespace {

struct PlayerPrefs : LocalStore {};

TEST_F(PlayerPrefs, ReadsWhatItWrote) {
    PlayerPrefsX::SetData("int", std::numeric_limits<std::int64_t>::min());
    // This number needs all nine digits to come back as the same float, so shorter formatting
    // would fail the exact comparison below.
    PlayerPrefsX::SetData("float", 0.123456791f);
    PlayerPrefsX::SetData("enum", EnumGraphicQuality::HIGH);
    PlayerPrefsX::SetData("list", std::vector{3, -1});
    PlayerPrefsX::SetData("texts", std::vector<std::string>{"a", "", "b"});
    PlayerPrefsX::SetData("colour", engine::Color{1, 0.5f, 0, 1});
    PlayerPrefsX::SetData("gone", std::vector{3});
    // Storing an empty list removes the entry, so the earlier list must not show through after the
    // restart.
    PlayerPrefsX::SetData("gone", std::vector<int>());
    // The odd 123 milliseconds make sure that dates are not cut to whole seconds.
    PlayerPrefsX::SetDictionary("map", std::map<int, DateTime>{{7, FromUnixMS(1'700'000'000'123)}});
    Restart();
    EXPECT_EQ(PlayerPrefsX::GetInt64("int", 0), std::numeric_limits<std::int64_t>::min());
    EXPECT_EQ(PlayerPrefsX::GetFloat("float", 0), 0.123456791f);
    EXPECT_EQ(PlayerPrefsX::GetData("enum", EnumGraphicQuality::END), EnumGraphicQuality::HIGH);
    EXPECT_EQ(PlayerPrefsX::GetIntArray("list"), (std::vector{3, -1}));
    EXPECT_EQ(PlayerPrefsX::GetStringArray("texts"), (std::vector<std::string>{"a", "", "b"}));
    EXPECT_EQ(PlayerPrefsX::GetColor("colour"), (engine::Color{1, 0.5f, 0, 1}));
    EXPECT_FALSE(PlayerPrefsX::IsStored("gone"));
    EXPECT_EQ((*PlayerPrefsX::GetDictionary<std::map<int, DateTime>>("map"))[7], FromUnixMS(1'700'000'000'123));
}

TEST_F(PlayerPrefs, TakesTheDefaultForWhatIsNoSuchValue) {
    struct Case {
        const char* text;
        int number;
        int byte;
        bool truth;
        EnumGraphicQuality quality;
        std::size_t listSize;
    };
    const EnumGraphicQuality none = EnumGraphicQuality::END;
    // The same text is read as each type. 256 is a valid int but too large for a byte, so that
    // gives the default 7. " FALSE " is accepted in spite of its spaces and capitals, "low" is
    // matched by name and 1 by number. An empty item makes "1,,2" no list at all, rather than a
    // shorter one.
    const Case cases[] = {
        {"", 7, 7, true, none, 0},
        {"word", 7, 7, true, none, 0},
        {" FALSE ", 7, 7, false, none, 0},
        {"256", 256, 7, true, none, 1},
        {"1", 1, 1, true, EnumGraphicQuality::MID, 1},
        {"3.5", 7, 7, true, none, 0},
        {"1,,2", 7, 7, true, none, 0},
        {"low", 7, 7, true, EnumGraphicQuality::LOW, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        PlayerPrefsX::SetData("key", c.text);
        EXPECT_EQ(PlayerPrefsX::GetInt32("key", 7), c.number);
        EXPECT_EQ(PlayerPrefsX::GetByte("key", 7), c.byte);
        // The default is true, so only the FALSE row shows that a text was really understood.
        EXPECT_EQ(PlayerPrefsX::GetBool("key", true), c.truth);
        if (c.number != 256) EXPECT_EQ(PlayerPrefsX::GetData("key", none), c.quality);
        EXPECT_EQ(PlayerPrefsX::GetIntArray("key").size(), c.listSize);
        // An empty text counts as no key, although it was written.
        EXPECT_EQ(PlayerPrefsX::HasKey("key"), *c.text != '\0');
    }
}

TEST_F(PlayerPrefs, ReadsDamagedEntriesAsMissing) {
    const std::string key = Encryption::Encrypt("key");
    for (const char* stored : {"no letters of a cipher!", "YWJjZGVmZ2hpamts", "AAAAAAAAAAA="}) {
        SCOPED_TRACE(stored);
        // The text goes in raw under the encrypted name, so it reaches the decoder without having
        // been encrypted.
        engine::preferences().set(key, stored);
        engine::preferences().set("map", stored);
        EXPECT_EQ(PlayerPrefsX::GetString("key", "default"), "default");
        EXPECT_FALSE((PlayerPrefsX::GetDictionary<std::map<int, bool>>("map")));
        // The damaged entry still counts as stored, which lets callers tell it from one that was
        // never written.
        EXPECT_TRUE(PlayerPrefsX::IsStored("key"));
    }
}

TEST_F(PlayerPrefs, HidesKeysAndValues) {
    PlayerPrefsX::SetData("account_key", "secret-value");
    EXPECT_EQ(File().find("account_key"), std::string::npos);
    EXPECT_EQ(File().find("secret-value"), std::string::npos);
}

TEST_F(PlayerPrefs, RefusesAnotherKeyAndChangesNothing) {
    PlayerPrefsX::SetData("key", 5);
    const std::string check = engine::preferences().get("cipher");
    engine::preferences().set("cipher", "what another key makes of it");
    // Taken after the cipher entry was exchanged, so the comparison below sees only what the
    // refused calls might have written.
    const std::string before = File();
    EXPECT_THROW(PlayerPrefsX::GetInt32("key", 0), std::runtime_error);
    EXPECT_THROW(PlayerPrefsX::SetData("key", 6), std::runtime_error);
    // Even a reset and a restart must refuse, because either could otherwise wipe or rewrite data
    // that belongs to the other key.
    EXPECT_THROW(LocalData::Reset(), std::runtime_error);
    EXPECT_THROW(Restart(), std::runtime_error);
    EXPECT_EQ(File(), before);
    // With the right entry back, the old value 5 is readable: the refused write of 6 left nothing
    // behind.
    engine::preferences().set("cipher", check);
    EXPECT_EQ(PlayerPrefsX::GetInt32("key", 0), 5);
}

}  // namespace
}  // namespace game
