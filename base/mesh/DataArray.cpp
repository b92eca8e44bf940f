#include "base/mesh/DataArray.h"

#include "base/mesh/DataArrayListener.h"

#include <algorithm>
#include <cstdlib>
#include <new>

namespace Brenlix::BASE {

DataArray::Content::Content(const Content& source)
    : SmartObject(source), numElements(source.numElements), stride(source.stride), offsets(source.offsets) {
    setCapacity(source.size());
    if (bytes) std::memcpy(bytes, source.bytes, capacity);
}

DataArray::Content::~Content() {
    std::free(bytes);
}

void DataArray::Content::setCapacity(size_t size) {
    if (size == capacity) return;
    void* moved = std::realloc(bytes, size);
    if (!moved && size > 0) throw std::bad_alloc();
    bytes = static_cast<unsigned char*>(moved);
    capacity = size;
}

DataArray& DataArray::operator=(const DataArray& source) {
    replaceContent(source.m_content);
    return *this;
}

void DataArray::addLayoutElements(const E_DataArrayElement& type, const unsigned int& count) {
    constexpr unsigned int SIZES[] = {FLOAT_SIZE, DOUBLE_SIZE, UCHAR_SIZE, UINT_SIZE};
    acquireOwnDataContext();
    for (unsigned int i = 0; i < count; ++i) {
        m_content->offsets.push_back(m_content->stride);
        m_content->stride += SIZES[type - E_DAE_FLOAT];
    }
}

void DataArray::allocateDataBuffer(const unsigned int& numElements) {
    acquireOwnDataContext();
    const size_t size = static_cast<size_t>(numElements) * m_content->stride;
    // The first allocation fits, growth takes room in advance.
    if (size > m_content->capacity) m_content->setCapacity(std::max(size, 2 * m_content->capacity));
    m_content->numElements = numElements;
}

void DataArray::checkAndIncreaseDataArraySize(const unsigned int& numNewElements) {
    allocateDataBuffer(getNumElements() + numNewElements);
}

void DataArray::shrinkData() {
    // Copies of shared bytes take no more room than they need.
    if (m_content->getRefCount() == 1) m_content->setCapacity(m_content->size());
}

void DataArray::clear() {
    replaceContent(new Content);
}

void DataArray::replaceContent(SmartPtr<Content> content) {
    m_content = content;
    ++m_numReplacements;
    informOnDataChangeListener();
}

void DataArray::informOnDataChangeListener() {
    if (m_listener) m_listener->onDataChanged();
}

} // namespace Brenlix::BASE
