// Ends every movement of a sheet with one of its rows in the middle, whether a block draws that row yet or not.
#pragma once
#include "engine/ScrollView.h"

namespace game {

class UIBlockGridCenterOnChild : public CenterOnChild {
public:
    int CenteredIndex() const { return m_centeredIndex; }  // -1 before any row has been centred
    void CenterOn(int index);
    void recenter() override;

private:
    int m_centeredIndex = -1;
};

}  // namespace game
