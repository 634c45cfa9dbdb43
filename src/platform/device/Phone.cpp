#include "platform/device/Phone.h"

#include "core/QDebug.h"
#include "engine/Application.h"
#include "platform/device/ZQPlugin.h"

namespace game {
using engine::SystemLanguage;

static constexpr std::string_view kPrompt =
    "If you deny the required permission, You may not play the game. Allow required permission?";
static constexpr struct {
    SystemLanguage language;
    std::string_view text;
} kPermissionMessages[] = {
    {SystemLanguage::Korean, "필수 권한을 거부하면 게임을 플레이할 수 없습니다. 권한을 허용하시겠습니까?"},
    {SystemLanguage::French,
     "Si vous refusez les demandes d'autorisations, vous ne pourrez pas jouer. Donner les permissions requises\u00a0?"},
    {SystemLanguage::German,
     "Falls du den benötigten Berechtigungen nicht zustimmst, kann das Spiel nicht ausgeführt werden. Berechtigungen "
     "zustimmen?"},
    {SystemLanguage::Indonesian,
     "Jika kamu menolak izin yang diperlukan, kamu tak bisa memainkan permainan ini. Berikan izin yang diperlukan?"},
    {SystemLanguage::Japanese, "必要な権限を拒否すると、ゲームをプレイできません。\n権限を再び要請しますか？"},
    {SystemLanguage::Russian, "В случае несогласия с обязательными пунктами, вы не сможете запустить игру. Разрешить?"},
    {SystemLanguage::Spanish, "Si no otorgas el permiso necesario, no podrás jugar. ¿Otorgar el permiso?"},
    {SystemLanguage::Thai, "หากท่านปฏิเสธการอนุญาตสิทธิ์ที่กำหนด ท่านจะไม่สามารถเล่นเกมได้ ให้การอนุญาตสิทธิ์ที่กำหนดหรือไม่"},
    {SystemLanguage::English, kPrompt},
    {SystemLanguage::Italian, kPrompt},
    {SystemLanguage::Portuguese, kPrompt},
    {SystemLanguage::Turkish, kPrompt},
    {SystemLanguage::Vietnamese, kPrompt},
};

std::string_view Util::GetPermissionMessage() {
    for (const auto& [language, text] : kPermissionMessages) {
        if (language == engine::device().language) return text;
    }
    return "If you deny the required permission, You may not play the game.Allow required permission ?";
}

int Util::GetPlayerPlatform(engine::Platform platform) {
    switch (static_cast<int>(platform)) {
        case 7:  // a developer's Windows, which counts as an Android phone
        case static_cast<int>(engine::Platform::Android):
            return 2;
        case 0:  // a developer's Mac, which counts as an iPhone
        case static_cast<int>(engine::Platform::IPhone):
            return 3;
        default:
            QDebug::LogError("Can't find a Player Platform");
            return 0;
    }
}

bool Util::IsNetworkReachable() {
    return ZQPlugin::IsNetworkReachable() && engine::device().reachability != engine::Reachability::None;
}

void Util::AppQuit() {
    engine::quitApplication();
}

}  // namespace game
