// For developers: tries out the server's search on the field map. It lists what was found, the nearest first, and each
// object that the server looked at, with the reason why it was taken or not. A map shows their sectors.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct SearchTargetObj;
namespace proto {
struct GS_FIELD_DEBUG_SEARCH_ACK;
}

class GUI_DebugFieldSearchPopup final : public DebugPopup {
public:
    enum SearchCategory { NONE, MONSTER, ELITE, AIUSER, ISLERESOURCE };  // positions in the list of categories
    struct ItemData {
        std::string Text;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblText{"lblText"};
        Bound<SceneObject> goSelect{"goSelect"};

    protected:
        void OnInitialized() override { m_onSelectObjects = {goSelect}; }
        void OnUpdatedBlock(const ItemData& item) override { lblText->text = item.Text; }
    };

    Bound<Button> btnClose{"btnClose"}, btnNewSearch{"btnNewSearch"}, btnSearchAgain{"btnSearchAgain"};
    Bound<Button> btnReset{"btnReset"};
    Bound<UIButtonEx> btnIncludeAlly{"btnIncludeAlly"};
    Bound<Button> btnVisualizeResultSector{"btnVisualizeResultSector"};
    Bound<UISheet> sheetSelectCategory{"sheetSelectCategory"}, sheetSelectTarget{"sheetSelectTarget"};
    Bound<UISheet> sheetSelectSearchCenter{"sheetSelectSearchCenter"};
    Bound<UISheet> sheetResult01{"sheetResult01"}, sheetResult02{"sheetResult02"};  // found; all that was examined
    Bound<SceneObject> goVisualizeTool{"goVisualizeTool"};
    Bound<Sprite> sprMapBG{"goVisualizeTool/sprMapBG"};
    BoundList<Sprite> listPointRed{"goVisualizeTool/pointRed", 20}, listPointGreen{"goVisualizeTool/pointGreen", 1};
    Bound<Button> btnCloseVisualize{"goVisualizeTool/btnCloseVisualize"};

    // `nearest` was already taken out of the player's search results; null if there was none.
    void ShowFound(const Ptr<const SearchTargetObj>& nearest);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    struct Target {
        std::int64_t kind = 0, level = 0;  // 0: any
    };
    void OnCategory();
    void OnClickNewSearch();
    void OnClickSearchAgain();
    void OnClickReset();
    void OnAnswer(const proto::GS_FIELD_DEBUG_SEARCH_ACK& message);
    void ShowSectors();
    bool MayAsk();  // refuses a second tap within half a second
    void SetIncludesAlly(bool includes);

    std::vector<Target> m_targets;  // in the order of their list
    std::vector<ObjID> m_starts;
    std::vector<std::int64_t> m_foundSectors;
    std::int64_t m_startSector = 0;
    bool m_includesAlly = false;
    std::optional<TimeSpan> m_lastClick;
};

}  // namespace game
