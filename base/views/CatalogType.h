#pragma once

namespace Brenlix::BASE {

/// What an entry of the catalogue is.
enum E_CatalogType : int { E_CT_OBJECT = 1, E_CT_MATERIAL = 2 };

} // namespace Brenlix::BASE
