/*
 * Checks the encoding and cipher helpers in three ways: against fixed outputs, by round trips, and
 * by comparing two routes to the same bytes. Failures come back as empty results, which the tests
 * compare or test for, except that a key of the wrong length makes the KeyedCipher constructor
 * throw. The cases also feed in damaged input, so a reader that accepts too much fails here too.
 */
#include <gtest/gtest.h>

#include "core/crypto/AESEncrypt.h"
#include "core/crypto/A_Encryptor.h"
#include "core/crypto/Cipher.h"
#include "core/text/Base64.h"

namespace game {
namespace {

TEST(Base64, ReadsWhatItWritesAndNothingElse) {
    const struct {
        const char* name;
        const char* text;
        std::optional<std::string> bytes;
    } cases[] = {
        {"nothing", "", ""},
        {"one byte", "YQ==", "a"},
        {"two bytes", "YWI=", "ab"},
        {"in lines", "YW\r\nJj", "abc"},
        {"a letter short", "YWI", {}},
        {"padding inside", "YQ==YQ==", {}},
        {"a foreign letter", "YW!j", {}},
        {"foreign letters at the end", "YWJj----", {}},
        {"only padding", "====", {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto bytes = FromBase64(c.text);
        // The result is turned into a plain optional, so that a refused text can be compared with
        // the empty entry of the table.
        EXPECT_EQ(bytes ? std::optional(*bytes) : std::nullopt, c.bytes);
    }
    EXPECT_EQ(ToBase64("ab"), "YWI=");
}

TEST(AESEncrypt, WritesFilesAsTheServerDoes) {
    // Written by openssl enc -aes-256-cbc, with the key and the initialization vector of the format.
    EXPECT_EQ(ToBase64(*AESEncrypt::Encrypt("{\"servers\":[]}", "p\u00e4ss")), "HDqKaNeNFYBvjsQ4MwJpBg==");
}

TEST(AESEncrypt, ReadsOnlyWithTheSamePassPhrase) {
    for (const std::string text : {"", "short", "exactly 16 bytes"}) {
        SCOPED_TRACE(text);
        const auto written = AESEncrypt::Encrypt(text, "secret");
        // Padding adds 1 to 16 bytes, so a text that fills its blocks grows by a whole one: 5
        // bytes become 16, and 16 become 32.
        EXPECT_EQ(written->size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(*AESEncrypt::Decrypt(*written, "secret"), text);
        const auto wrong = AESEncrypt::Decrypt(*written, "sesame");
        // A wrong pass phrase mostly breaks the padding, but by chance the padding can look right,
        // so other text is accepted as an outcome as well.
        EXPECT_TRUE(!wrong || *wrong != text);
        EXPECT_FALSE(AESEncrypt::Decrypt(written->substr(1), "secret"));
    }
}

TEST(KeyedCipher, GivesTheSameEachTimeEvenAfterAFailure) {
    const std::string key(24, 'k'), iv(8, 'v');
    KeyedCipher cipher("DES-EDE3-CBC", key, iv);
    for (const std::string text : {"", "short", "more than a single block"}) {
        SCOPED_TRACE(text);
        const std::string enciphered = *Encipher("DES-EDE3-CBC", text, key, iv);
        EXPECT_EQ(*cipher.Encipher(text), enciphered);
        // The failure comes between two good calls on the same object, so anything it left behind
        // would spoil the next Decipher.
        EXPECT_FALSE(cipher.Decipher(enciphered.substr(1)));
        EXPECT_EQ(*cipher.Decipher(enciphered), text);
    }
    EXPECT_THROW(KeyedCipher("DES-EDE3-CBC", "short", iv), std::invalid_argument);
}

TEST(A_Encryptor, NeedsTheSameSeedsToRead) {
    A_EncryptorInitializer init;
    A_Encryptor encryptor, twin, stranger;
    EXPECT_FALSE(encryptor.Initialize(init));
    EXPECT_FALSE(encryptor.EncryptData("hello"));
    init.SetAsDefault();
    EXPECT_TRUE(encryptor.Initialize(init));
    EXPECT_TRUE(twin.Initialize(init));
    // A second SetAsDefault on the same initializer has to give other seeds, or the stranger would
    // read what the twin reads.
    init.SetAsDefault();
    EXPECT_TRUE(stranger.Initialize(init));

    const auto written = encryptor.EncryptData("hello");
    ASSERT_TRUE(written);
    EXPECT_EQ(twin.DecryptData(*written), "hello");
    EXPECT_NE(stranger.DecryptData(*written), "hello");
    EXPECT_EQ(twin.SerialCode(), encryptor.SerialCode());
    EXPECT_NE(stranger.SerialCode(), encryptor.SerialCode());
}

}  // namespace
}  // namespace game
