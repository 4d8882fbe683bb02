#pragma once

#include "base/Format.h"
#include "base/Text.h"

namespace Veltro {

// What the player shares on a wall. Analytics call it by its event type.
struct FacebookPost {
  Text Title;
  Text Caption;
  Text Description;
  Text ClickUrl;
  Text ImageUrl;
  Text EventType;

  std::string ToString() const {
    return Format("Title: {0}, Caption: {1}, Description: {2}, ClickUrl: {3}, ImageUrl: {4}, EventType: {5}",
                  Title, Caption, Description, ClickUrl, ImageUrl, EventType);
  }
};
using IFacebookPost = const FacebookPost;

}  // namespace Veltro
