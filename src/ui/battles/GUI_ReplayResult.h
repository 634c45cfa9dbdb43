// Shows the result after a replay: who won, what both sides lost, and who did the damage. Closing it leads back to the
// report from which the replay was started.
#pragma once
#include <optional>

#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ReplayResult final : public WindowDisplay {
public:
    struct Fighter {
        std::string name;
        std::int64_t lost = 0;  // battle power that this player has cost the other side
        float part = 0;         // the same as a part of the other side's power, from 0 to 1
        bool operator==(const Fighter&) const = default;
    };
    struct Rank {  // the fighters who have the same rank on either side
        std::optional<Fighter> attacker, defender;
        int number = 1;
        float progress = 0;  // how far the bars are filled, from 0 to 1
    };
    class RankBlock final : public UISheetBlock<Rank> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        struct Side {
            struct Bar {
                Bound<ProgressBar> bar{""};
                Bound<Label> value{"value"};
            };
            Bound<Label> name{"name"}, percent{"percent"};
            BoundGroup<Bar> basic{"basic"}, mvp{"mvp"};
        };
        BoundGroup<Side> attacker{"attacker"}, defender{"defender"};
        Bound<Label> m_LblNumber{"m_LblNumber"};
        Bound<Sprite> m_SprNumberMVP{"m_SprNumberMVP"};

    protected:
        void OnUpdatedBlock(const Rank& place) override;
    };
    struct Leader {
        Bound<Label> name{"name"}, totalHP{"totalHP"};
        Bound<Sprite> sprite{"sprite"};
        Bound<TextureWidget> texture{"texture"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    };
    Bound<SceneObject> m_ObjWin{"m_ObjWin"}, m_ObjLose{"m_ObjLose"};
    Bound<SceneObject> m_TexBackgroundWin{"m_TexBackgroundWin"}, m_TexBackgroundLose{"m_TexBackgroundLose"};
    Bound<Label> m_LblInfo{"m_LblInfo"};
    BoundGroup<Leader> attacker{"attacker"}, defender{"defender"};
    Bound<UISheet> m_SheetDamage{"m_SheetDamage"};
    Bound<UIButtonEx> m_ButtonOK{"m_ButtonOK"};

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    void OnClickOK() { Close(); }
    Routine FillBars();
};

}  // namespace game
