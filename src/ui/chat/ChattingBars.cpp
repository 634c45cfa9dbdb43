/*
 * Closes both known bars and then opens the one that the phone's chat bar style asks for, so the
 * two are never left open together; a style other than Half or Bottom leaves no bar at all.
 */
#include "ui/chat/ChattingBars.h"

#include "data/tables/CLIENT_ADJUSTMENT_INFO.h"
#include "ui/system/GUIScene.h"

namespace game {

static constexpr std::string_view kBottom = "GUI_WindowChattingBar", kHalf = "GUI_WindowChattingBar_HomeBar";

void Util::OpenChattingBar() {
    CloseChattingBar();
    const ChatBarType style = CLIENT_ADJUSTMENT_INFO::Instance().GetChatBarStyle();
    const std::string_view bar = style == ChatBarType::Half ? kHalf : style == ChatBarType::Bottom ? kBottom : "";
    if (!bar.empty()) GUIScene::Instance()->OpenDisplay(bar);
}
void Util::CloseChattingBar() {
    GUIScene* const scene = GUIScene::Instance();
    for (const std::string_view bar : {kBottom, kHalf}) {
        // The scene can be null here, so it is tested before each use.
        if (scene && scene->IsDisplayOpened(bar)) scene->CloseDisplay(bar);
    }
}

}  // namespace game
