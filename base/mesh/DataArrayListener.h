#pragma once

namespace Brenlix::BASE {

/// Is told that the data of an array changed or is about to change.
class DataArrayListener {
public:
    virtual ~DataArrayListener() = default;
    virtual void onDataChanged() = 0;
};

} // namespace Brenlix::BASE
