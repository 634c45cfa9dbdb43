// Base of the bars that show the newest lines of the chat. A touch opens the chat, a swipe changes its tab.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct UI_OPEN_CHATPOPUP_PERSONAL;

class BottomMenuBarBase : public WindowDisplay {
public:
    struct ChatTabIcon {
        Bound<Sprite> icon{"icon"};
        KeptUIEffect alarm{"alarm"};  // for new messages in this tab
    };
    struct ChatUI {
        Bound<UIButtonEx> m_btnEnter{"m_btnEnter"};
        Bound<SceneObject> m_groupChatIcon{"m_groupChatIcon"}, m_netStateIcon{"m_netStateIcon"};
        Bound<Sprite> m_sprIcon{"m_sprIcon"};
        BoundGroups<ChatTabIcon> m_tabIcons{"m_groupChatIcon/m_tabIcons", 4};
    };
    struct ItemData {
        int line = 0;
        std::string chat, name, level;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> m_lblLevel{"m_lblLevel"}, m_lblName{"m_lblName"}, m_lblText{"m_lblText"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    BoundGroup<ChatUI> m_ChatUI{"m_ChatUI"};
    Bound<UISheet> m_sheetThreeLineChat{"m_ChatUI/m_sheetThreeLineChat"};

protected:
    void BindChat();                    // call it in OnBuilt
    virtual void RefreshUI_ChatLine();  // a bar can show the lines in another way
    void RefreshUI_ChatTabIcons();
    void UpdateChatUI() { RefreshUI_ChatLine(), RefreshUI_ChatTabIcons(); }
    void ListenToWipes(SceneObject& area);

private:
    void OnWiped(Vec2 delta) { m_wipe = delta.x; }
    void OnWipeEnded();
    void OnClickChat();
    void OnClickLine();
    void OnPersonalChat(const UI_OPEN_CHATPOPUP_PERSONAL& wanted);
    float m_wipe = 0;  // movement to the right in the last frame of a swipe
};

}  // namespace game
