// For developers: tells one of the server's test bots what to do next, in the server's own syntax.
#pragma once
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
namespace proto {
struct GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_ACK;
}

class GUI_DebugTestBotPopup final : public DebugPopup {
public:
    struct ItemData {
        std::uint64_t UserID = 0;
        std::string UserInfo;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblText{"lblText"};
        Bound<SceneObject> goSelect{"goSelect"};

    protected:
        void OnInitialized() override { m_onSelectObjects = {goSelect}; }
        void OnUpdatedBlock(const ItemData& item) override { lblText->text = item.UserInfo; }
    };

    Bound<Button> btnClose{"btnClose"}, btnSend{"btnSend"};
    Bound<Input> inputProperties{"inputProperties"};
    Bound<UISheet> sheetUser{"sheetUser"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void OnBots(const proto::GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_ACK& message);
    void OnClickBot(const ItemData& bot);
    void OnClickSend();

    std::uint64_t m_targetUserID = 0;  // 0: none is chosen
};

}  // namespace game
