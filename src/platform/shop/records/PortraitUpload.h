// Players' own portraits.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct GetPortraitUrlRequest : WasRequest {};
struct GetPortraitUrlResponse : WasResponse {
    std::string PortraitUrl, PortraitImageUploadFolder;
    JSON_RECORD_AFTER(WasResponse, PortraitUrl, PortraitImageUploadFolder)
};
struct PortraitImageUploadRequest : WasRequest {  // WasCaller::Unnamed sends it
    std::string FileName, Image;                  // the folder, the player's id and ".jpg"; the picture in Base64
    JSON_RECORD_AFTER(WasRequest, FileName, Image)
};
struct PortraitImageUploadResonpse : WasResponse {};

}  // namespace game
