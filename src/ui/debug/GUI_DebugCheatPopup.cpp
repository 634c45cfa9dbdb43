/*
 * Offers a menu whose one entry leads to a battle panel, where a replay is started from typed ids
 * and a chosen server. ShowMenu and ShowTargetUI switch between the two, with one hidden while the
 * other is shown.
 */
#include "ui/debug/GUI_DebugCheatPopup.h"

#include "core/text/Number.h"
#include "engine/Named.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleReplay.h"

namespace game {

void GUI_DebugCheatPopup::OnBuilt() {
    using Me = GUI_DebugCheatPopup;
    BindSheetEvent(sheet_Menu, eSheetEvent::ItemNotify, &Me::OnClickMenu);
    BindControlEvent(btn_Close, [this] { Close(); });
    BindControlEvent(go_Battle->btn_Replay, &Me::OnClickReplay);
    BindControlEvent(go_Battle->btn_Close, &Me::ShowMenu);
    using enum EnumAuthServerType;
    static constexpr EnumAuthServerType kServers[] = {Dev, QA, Live};
    const auto& group = go_Battle->rdo_ServerType;
    // The buttons get the enum values as identifiers, by which ShowTargetUI checks one and
    // OnClickReplay reads the choice. With a number of buttons other than three none is assigned,
    // as the order would not match.
    for (int i = 0; group->ItemCount() == std::ssize(kServers) && i < group->ItemCount(); ++i) {
        group->Item(i)->SetIdentifier(static_cast<int>(kServers[i]));
    }
}
void GUI_DebugCheatPopup::OnOpened(const Param&) {
    sheet_Menu->SetItems<Block>({{.btnText = "전투", .panel = 0}});
    ShowMenu();
}
void GUI_DebugCheatPopup::ShowMenu() {
    go_Menu->setActive(true);
    go_Battle.object().setActive(false);
}
void GUI_DebugCheatPopup::ShowTargetUI(int panel) {
    if (panel != 0) return;
    go_Menu->setActive(false);
    go_Battle.object().setActive(true);
    go_Battle->rdo_ServerType->SetCheck(static_cast<int>(S3URL::GetClientServer()), true);
}

void GUI_DebugCheatPopup::OnClickReplay() {
    const auto numberIn = [](const Input& input) { return ParseNumber<std::int64_t>(*input.value); };
    const auto user = numberIn(*go_Battle->input_UserID), replay = numberIn(*go_Battle->input_ReplayID),
               tables = numberIn(*go_Battle->input_ReplayQDTID);
    // All three ids must be numbers, otherwise nothing starts.
    if (!user || !replay || !tables) return;
    const UIXRadioButtonItem* const server = go_Battle->rdo_ServerType->GetCheckedItem();
    // Set before the download starts, so that the battle info already belongs to this replay.
    BattleManager::Info().ReplayHostUserID = *user;
    BattleManager::Info().ReplayMailID = 0;
    // With no button checked, the client's own server is used.
    BattleReplayManager::StartDownload(
        *replay, *tables, server ? static_cast<EnumAuthServerType>(server->Identifier()) : S3URL::GetClientServer());
}

static const Named<GUI_DebugCheatPopup> s_named;

}  // namespace game
