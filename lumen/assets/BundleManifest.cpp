/*
 * Registers the manifest's fields by name, so that a data file can fill them.
 */
#include "lumen/assets/BundleManifest.h"

#include "base/Classes.h"

namespace Lumen {

BOOST_DESCRIBE_STRUCT(BundleManifest::Entry, (), (Name, Hash, Dependencies))
DESCRIBE(BundleManifest, (Asset), (Bundles))

}  // namespace Lumen
