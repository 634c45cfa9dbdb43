// Ranks the guilds that hold the most cities, and shows the place of the player's own guild.
//     Open<GUI_RankCityPopup>();
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_RANK_GUILD_CITY_ACK;
}

class GUI_RankCityPopup final : public PopupDisplay {
public:
    struct ItemData {
        int rank = 0;
        std::int64_t mark = 0;
        std::string name, master;
        int cities = 0;
    };
    struct Guild {
        Bound<Sprite> m_sprMarkSymbol{"m_sprMarkSymbol"}, m_sprMarkBackground{"m_sprMarkBackground"};
        Bound<Label> m_lblGuildName{"m_lblGuildName"}, m_lblMasterName{"m_lblMasterName"};
        Bound<Label> m_lblCityCnt{"m_lblCityCnt"};
        void Show(const ItemData& guild) const;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<Guild> guild{""};
        Bound<Sprite> m_sprRank{"m_sprRank"};
        BoundList<SceneObject> m_goBackground{"m_goBackground", 3};  // one for each of the top three

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    BoundGroup<Guild> myGuild{"myGuild"};
    Bound<Label> m_lblRank{"m_lblRank"};
    Bound<UISheet> m_sheetList{"m_sheetList"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForRanking();
    void ShowMine();
    void OnRanking(const proto::GS_RANK_GUILD_CITY_ACK& answer);

    int m_myRank = 0;  // 0: none, or not known yet
};

}  // namespace game
