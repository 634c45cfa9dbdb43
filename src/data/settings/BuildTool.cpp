/*
 * Connects the build tool with the build settings: a text file is checked, copied into the
 * application's resources and loaded into NBuildSettings, and the other functions read the result.
 * Load therefore has to succeed before the extension, the output path or the log text mean
 * anything. The extension depends on the target and, for Android, on the player settings. The
 * ToString overloads share one helper, so that each setting gets its own line.
 */
#include "data/settings/BuildTool.h"

#include <filesystem>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/loading/DataFile.h"
#include "data/settings/NBuildSettings.h"
#include "data/settings/NDataReader.h"
#include "engine/Application.h"

namespace game {

std::string BuildTool::EmbededPath() {
    return engine::assetsFolder() + "/resources/BuildSettings.txt";
}
bool BuildTool::Load(const std::string& fileName) {
    const auto text = ReadFile(fileName);
    // Text without a mark decodes to itself, and a UTF-8 mark is only cut off the front, so the
    // result is still the end of the raw text. Text converted from another encoding has other
    // bytes and fails.
    if (text && !text->ends_with(Util::DecodeText(*text))) {  // it has the byte order mark of another encoding
        QDebug::LogError("Failed BuildSettings! - {0} is no UTF-8 text. Save it as one.", fileName);
        return false;
    }
    NDataReader reader;
    // The order matters: the embedded copy is overwritten only after the reader has accepted the
    // text. The embedded file itself isn't written back.
    if (!text || !reader.LoadFrom(*text) || (fileName != EmbededPath() && !WriteFile(EmbededPath(), *text))) {
        QDebug::LogError("Failed BuildSettings! - {0}", fileName);
        return false;
    }
    // Reached only when everything before has worked, so a failed Load leaves the current settings
    // as they were.
    NBuildSettings::Instance().LoadContext(reader);
    return true;
}
static bool IsForWeb(std::string_view buildTarget) {
    return ToLower(buildTarget).starts_with("web");
}
std::string_view BuildTool::BinaryExtension() {
    NBuildSettings& settings = NBuildSettings::Instance();
    // Lower case on both sides, so "Android" and "android" are the same target.
    const std::string target = ToLower(settings.buildTarget);
    if (target == "android") return settings.GetApplier<BS_PlayerSettings>().android.BuildAppBundle ? ".aab" : ".apk";
    if (target == "ios") return "";
    if (target == "standalonewindows64") return ".exe";
    // An unknown target gets ".null", which makes a wrong setting visible in the file name.
    return IsForWeb(target) ? ".web" : ".null";
}
std::string BuildTool::OutputPath() {
    const NBuildSettings& settings = NBuildSettings::Instance();
    // OutPath is taken from the folder above the assets: with assets in /work/assets, OutPath
    // "out" and binaryName "app", an Android bundle goes to /work/out/app.aab. An absolute OutPath
    // replaces that folder.
    const std::filesystem::path folder = std::filesystem::path(engine::assetsFolder()).parent_path() / settings.OutPath;
    std::error_code failure;
    // With an error code this doesn't throw. A failure is only logged, and the path is returned
    // all the same.
    std::filesystem::create_directories(folder, failure);
    if (failure) QDebug::LogError("{0}: {1}", folder.string(), failure.message());
    // A web build is a whole folder, so neither binaryName nor the extension is added.
    return IsForWeb(settings.buildTarget) ? folder.string()
                                          : (folder / settings.binaryName).string().append(BinaryExtension());
}

// For logs

static std::string Lines(std::initializer_list<std::pair<std::string_view, FormatArgument>> entries) {
    // Each entry becomes "name : value" and a line break, the last one included, so that results
    // can be joined as they are.
    std::string text;
    for (const auto& [name, value] : entries) {
        text.append(name).append(" : ");
        value.AppendTo(text);
        text += '\n';
    }
    return text;
}
// The section only selects the overload; the values come from the NBuildSettings instance.
std::string BuildTool::ToString(const BS_Build&) {
    const NBuildSettings& settings = NBuildSettings::Instance();
    return Lines({{"buildTarget", settings.buildTarget},
                  {"binaryName", settings.binaryName},
                  {"OutPath", settings.OutPath},
                  {"buildAssetBundle", settings.buildAssetBundle},
                  {"assetBundleOutputPath", settings.assetBundleOutputPath},
                  {"assetBundleStreamingPath", settings.assetBundleStreamingPath},
                  {"useQdtFromResources", settings.useQdtFromResources},
                  {"usePatch", settings.usePatch},
                  {"useBinaryQDT", settings.useBinaryQDT},
                  {"useBruteLoad", settings.useBruteLoad}});
}
std::string BuildTool::ToString(const BS_QPatch& patch) {
    return Lines({{"Type", patch.type}, {"RootPath", patch.rootPath}});
}
std::string BuildTool::ToString(const BS_ExcludeAtDataPath& section) {
    std::string text;
    for (const std::string& path : section.excludeAtDataPath) text += Lines({{"excludeAtDataPath", path}});
    return text;
}
std::string BuildTool::ToString(const BS_PlayerSettings& player) {
    // Has a fixed length, so the log doesn't even show how long a password is. A new secret
    // setting must use it as well.
    constexpr const char* kHidden = "********";
    return Lines({{"productName", player.productName},
                  {"companyName", player.companyName},
                  {"_UIOrientation", player._UIOrientation},
                  {"defineSymbols", player.defineSymbols},
                  {"bundleIdentifier", player.bundleIdentifier},
                  {"bundleVersion", player.bundleVersion},
                  {"android.keystoreName", player.android.keystoreName},
                  {"android.keystorePass", kHidden},
                  {"android.keyaliasName", player.android.keyaliasName},
                  {"android.keyaliasPass", kHidden},
                  {"android.ARMv7", player.android.ARMv7},
                  {"android.ARM64", player.android.ARM64},
                  {"android.BuildAppBundle", player.android.BuildAppBundle}});
}
std::string BuildTool::ToString(const BS_WasURL& was) {
    return Lines({{"URLPath", was.URLPath}});
}

}  // namespace game
