/*
 * Loads build settings from text and from files and checks what is taken, defaulted or refused.
 * The BS_ types each fill themselves from an NDataReader, and BS_PlayerSettings picks its platform
 * keys by NBuildSettings::buildTarget, which must therefore be set before the load. The fixture
 * tests go through BuildTool, which puts a settings file in place, and GetApplier, which reads
 * that file when a section is asked for.
 */
#include "data/DataFolder.h"
#include "data/settings/BuildTool.h"
#include "data/settings/NBuildSettings.h"
#include "data/settings/NDataReader.h"

namespace game {
namespace {

constexpr std::string_view kPlayer =
    "[PlayerSettings]\nproductName=p\ncompanyName=c\nUIOrientation=u\nbundleIdentifier=i\nbundleVersion=105\n"
    "defineSymbols=\nexcludeDefineSymbols=\n";
// These lines have no section header, so they must be appended to kPlayer to become part of
// [PlayerSettings].
constexpr std::string_view kAndroid =
    "Android.bundleVersionCode=7\nAndroid.keystoreName=\nAndroid.keystorePass=\nAndroid.keyaliasName=\n"
    "Android.keyaliasPass=\nAndroid.SDKLevel=\nAndroid.TargetSDK=\nAndroid.nativeBackend=true\nAndroid.obbBuild="
    "false\n";

// The target is set first because Load reads it to decide which platform keys it demands. It stays
// set in the singleton after the call.
BS_PlayerSettings LoadPlayer(std::string_view target, std::string text) {
    NBuildSettings::Instance().buildTarget = target;
    NDataReader reader;
    EXPECT_TRUE(reader.LoadFrom(std::move(text)));
    BS_PlayerSettings player;
    player.Load(reader);
    return player;
}

TEST(NBuildSettings, AsksOnlyForThePlatformOfTheBuild) {
    const auto plain = LoadPlayer("", std::string(kPlayer));
    EXPECT_EQ(plain.GetBundleVersion(), 105);
    EXPECT_EQ(plain.majorVersion, "1");
    // Without a target the Android keys are not read and ARMv7 keeps its default, true. Once they
    // are read, the missing key turns it off, as the Android case below shows.
    EXPECT_TRUE(plain.android.ARMv7);
    // A text without the whole section does not throw; the major version is then 0.
    EXPECT_EQ(LoadPlayer("", "").majorVersion, "0");

    const auto android = LoadPlayer("Android", std::string(kPlayer).append(kAndroid));
    EXPECT_EQ(android.android.bundleVersionCode, 7);
    EXPECT_TRUE(android.android.nativeBackend);
    EXPECT_FALSE(android.android.ARMv7);  // a missing switch is off
    EXPECT_EQ(android.iconsFolder, "AOS_DEV");
    // The target is compared without regard to letter case, so android demands the Android keys
    // too, and kPlayer alone lacks them.
    EXPECT_THROW(LoadPlayer("android", std::string(kPlayer)), NoKeyDataException);
}

// Drops the singleton on both sides of a test. Settings read earlier would keep the file written
// here from being read, and those read here would reach later tests.
struct BuildSettingsText : DataFolder {
    BuildSettingsText() { NBuildSettings::DestroyInstance(); }
    ~BuildSettingsText() override { NBuildSettings::DestroyInstance(); }
};
TEST_F(BuildSettingsText, IsPutInPlaceByTheToolThatMakesBuilds) {
    const std::string build =
        "[Build]\nbuildTarget=Android\nbinaryName=game\nOutPath=out\nbuildAssetBundle=0\nassetBundleOutputPath=\n"
        "assetBundleStreamingPath=\nuseQdtFromResources=0\nusePatch=true\nuseBinaryQDT=1\n";
    std::string player = std::string(kPlayer).append(kAndroid);
    // The 13 characters of keystorePass= are skipped, so that the password lands right behind the
    // equals sign.
    player.insert(player.find("keystorePass=") + 13, "secret");
    Write("other.txt", build + player);
    // FF FE is the byte order mark of little-endian UTF-16, which the tool refuses. The length is
    // given because the text contains zero bytes.
    Write("wide.txt", std::string_view("\xFF\xFE[\0B\0", 6));
    EXPECT_FALSE(BuildTool::Load(folder + "/wide.txt"));
    EXPECT_FALSE(BuildTool::Load(folder + "/missing.txt"));
    ASSERT_TRUE(BuildTool::Load(folder + "/other.txt"));
    EXPECT_TRUE(IsExistFile(BuildTool::EmbededPath()));
    // OutPath is resolved below the data folder, and the Android target adds .apk to the binary
    // name.
    EXPECT_EQ(BuildTool::OutputPath(), folder + "/out/game.apk");
    EXPECT_TRUE(std::filesystem::is_directory(folder + "/out"));
    const std::string text = BuildTool::ToString(NBuildSettings::Instance().GetApplier<BS_PlayerSettings>());
    EXPECT_NE(text.find("bundleVersion : 105\n"), text.npos);
    // The printed settings must not reveal the keystore password.
    EXPECT_EQ(text.find("secret"), text.npos);
}

TEST_F(BuildSettingsText, IsReadWhenASectionIsAskedFor) {
    const auto version = [] { return NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion; };
    EXPECT_EQ(version(), "");  // the application came without settings

    const std::string build =
        "[Build]\nbuildTarget=android\nbinaryName=\nOutPath=\nbuildAssetBundle=0\nassetBundleOutputPath=\n"
        "assetBundleStreamingPath=\nuseQdtFromResources=0\nusePatch=true\nuseBinaryQDT=1\n";
    WriteResource("BuildSettings.txt", build + std::string(kPlayer));
    EXPECT_THROW(version(), NoKeyDataException);
    EXPECT_THROW(version(), NoKeyDataException);  // it throws again while the file is incomplete
    WriteResource("BuildSettings.txt", build + std::string(kPlayer).append(kAndroid));
    // A failed read is not remembered as done, so the completed file is picked up at the next
    // request.
    EXPECT_EQ(version(), "105");
    EXPECT_TRUE(NBuildSettings::Instance().useBinaryQDT);
    NBuildSettings::Instance().useBinaryQDT = false;  // as if the server had changed it
    // After one successful read the file is left alone. Reading it again would set useBinaryQDT
    // back to 1 and undo the change.
    version();
    EXPECT_FALSE(NBuildSettings::Instance().useBinaryQDT);
}

TEST(NBuildSettings, RefusesAnIncompleteCipherOfTheSettings) {
    const struct {
        const char* name;
        const char* text;
        bool taken;
    } cases[] = {
        {"none", "", true},
        {"both", "[LocalData]\ncipherKey=MDEyMzQ1Njc4OWFiY2RlZmdoaWprbG1u\ncipherIV=MDEyMzQ1Njc=", true},
        {"no vector", "[LocalData]\ncipherKey=MDEyMzQ1Njc4OWFiY2RlZmdoaWprbG1u", false},
        {"a short key", "[LocalData]\ncipherKey=MDEyMzQ1Njc=\ncipherIV=MDEyMzQ1Njc=", false},
        {"an empty key", "[LocalData]\ncipherKey=\ncipherIV=MDEyMzQ1Njc=", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        NDataReader reader;
        reader.LoadFrom(c.text);
        BS_LocalData settings;
        if (c.taken) {
            EXPECT_NO_THROW(settings.Load(reader));
        } else {
            EXPECT_ANY_THROW(settings.Load(reader));
        }
        // Holds after a refused load as well: the settings keep a key of full length instead of a
        // short or empty one.
        EXPECT_EQ(settings.cipherKey.size(), 24u);
    }
}

TEST(NBuildSettings, JoinsThePatchAddress) {
    NDataReader reader;
    BS_QPatch patch;
    patch.Load(reader);
    // Type and RootPath are both empty without the section, so only the separator between them is
    // left.
    EXPECT_EQ(patch.downloadPath, "://");
    ASSERT_TRUE(reader.LoadFrom("[QPatch]\nType=http\nRootPath=patch.example/pack"));
    patch.Load(reader);
    EXPECT_EQ(patch.downloadPath, "http://patch.example/pack");
}

}  // namespace
}  // namespace game
