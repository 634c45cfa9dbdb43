// The shop's offer of a builder who stays for good, and whether the player has bought it.
//     const BuilderOffer offer = FindBuilderOffer();
//     Show(btn_Buy, offer.kind && !offer.isBought);
#pragma once
#include <string>

namespace game {

struct BuilderOffer {
    int kind = 0;  // of the product; 0: none is offered
    bool isBought = false;
    std::string benefits;  // in words; empty without a product
};
BuilderOffer FindBuilderOffer();

}  // namespace game
