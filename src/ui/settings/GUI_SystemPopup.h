// The settings of this device: sound, graphics, and which questions the player is spared. The second tab sets which
// notifications he gets while he isn't playing. A new setting is a line of the table in the .cpp.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SystemPopup final : public PopupDisplay {
public:
    static constexpr int kChoices = 4;
    struct Setting {  // each choice is stored and applied at once
        std::string_view title;
        int choices;
        bool (*isOn)(int choice);
        void (*choose)(int choice);
        bool (*isOffered)(int choice) = nullptr;  // whether this device supports the choice; null: it always does
        float (*volume)() = nullptr;              // null: the setting has no volume
        void (*setVolume)(float volume) = nullptr;
    };
    struct Choice {
        Bound<UIButtonEx> button{"button"};
        Bound<SceneObject> mark{"button/mark"};
    };
    class Block : public UISheetBlock<const Setting*> {
    public:
        Bound<Label> m_lblTitle{"m_lblTitle"};
        BoundGroups<Choice> choices{"choices", kChoices};
        Bound<Slider> m_prgVolume{"m_prgVolume"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Setting* const& setting) override;

    private:
        void OnVolume();
    };
    struct Notice {
        int option = 0;
        bool isOn = false;
        bool operator==(const Notice&) const = default;
    };
    class NoticeBlock : public UISheetBlock<Notice> {
    public:
        Bound<Label> title{"title"}, explain{"explain"};
        Bound<SceneObject> mark{"mark"};

    protected:
        void OnUpdatedBlock(const Notice& notice) override;
    };
    Tabs tabs{"m_btnTab", "m_goTab", 2};
    Bound<UISheet> m_sheetSystemList{"m_goTab0/m_sheetSystemList"}, m_sheetPushList{"m_goTab1/m_sheetPushList"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { tabs.Select(0); }

private:
    void OnTab(int tab);
    void ShowAll();
    void OnChoose(const Setting* const& setting, int choice);
    void ShowNotices();
    void OnClickNotice(const Notice& notice);
};

}  // namespace game
