#include "games/locale/TranslationKeys.h"

#include "base/Format.h"

namespace Veltro {

std::string ToText(TranslationKeys key) {
  switch (key) {
#define KEY(name, number)     \
  case TranslationKeys::name: \
    return #name;
#include "games/locale/TranslationKeys.inc"
#undef KEY
  }
  return NumberText(static_cast<std::int64_t>(key));
}

}  // namespace Veltro
