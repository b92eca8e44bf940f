#pragma once

#include "base/registry/Lifetime.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"

#include <cstring>
#include <type_traits>
#include <vector>

namespace Brenlix::BASE {

class DataArrayListener;

/// What one component of an element is stored as.
enum E_DataArrayElement : int { E_DAE_FLOAT = 1, E_DAE_DOUBLE = 2, E_DAE_UCHAR = 3, E_DAE_UINT = 4 };

/// The storage under every mesh: a growable array of packed records, called elements. All elements have the
/// same components, one behind the other without gaps.
///
/// Copies share their bytes until one of them writes. Any number of threads may copy and read one array at
/// the same time. `DataArrayRef` refers to a whole array, `DataRef` to one element.
class DataArray {
public:
    static constexpr unsigned int FLOAT_SIZE = sizeof(float);
    static constexpr unsigned int DOUBLE_SIZE = sizeof(double);
    static constexpr unsigned int UCHAR_SIZE = sizeof(unsigned char);
    static constexpr unsigned int UINT_SIZE = sizeof(unsigned int);

    DataArray() : m_content(new Content) {}
    DataArray(const DataArray& source) : m_content(source.m_content) {} ///< without the listener
    /// Replaces the data. Handles and the listener stay.
    DataArray& operator=(const DataArray& source);

    /// Not owned; null for none.
    void setDataArrayListener(DataArrayListener* listener) { m_listener = listener; }

    // Plain access to a component of the element at an address; the element's index makes no difference.
    // Whoever writes must know that the bytes are not shared.
    float getFloat(const uchar* element, uint, uint component) const {
        return read<float>(element, component);
    }
    double getDouble(const uchar* element, uint, uint component) const {
        return read<double>(element, component);
    }
    uchar getUChar(const uchar* element, uint, uint component) const {
        return read<uchar>(element, component);
    }
    uint getUInt(const uchar* element, uint, uint component) const { return read<uint>(element, component); }
    void setFloat(float value, uchar* element, uint, uint component) { write(value, element, component); }
    void setDouble(double value, uchar* element, uint, uint component) { write(value, element, component); }
    void setUChar(uchar value, uchar* element, uint, uint component) { write(value, element, component); }
    void setUInt(uint value, uchar* element, uint, uint component) { write(value, element, component); }

protected:
    /// Adds components to the layout, before there is any data.
    void addLayoutElement(const E_DataArrayElement& type) { addLayoutElements(type, 1); }
    void addLayoutElements(const E_DataArrayElement& type, const unsigned int& count);

    // Room for elements, with undefined contents.
    void allocateDataBuffer(const unsigned int& numElements);
    void checkAndIncreaseDataArraySize(const unsigned int& numNewElements);
    void shrinkData(); ///< gives back the room that growth took in advance

    /// Removes data and layout. References to elements become invalid, handles stay.
    void clear();

    unsigned char* getElementPtr(const unsigned int& index) const {
        return m_content->bytes + static_cast<size_t>(index) * m_content->stride;
    }
    const unsigned int& getNumElements() const { return m_content->numElements; }
    const unsigned int& getOffset(const unsigned int& component) const {
        return m_content->offsets[component];
    }
    void informOnDataChangeListener();

    /// A value of several components, such as a vector, is read and written in one piece.
    template<typename Value>
    Value read(const unsigned char* element, const unsigned int& component) const {
        static_assert(std::is_trivially_copyable_v<Value>);
        Value value;
        std::memcpy(&value, element + getOffset(component), sizeof value);
        return value;
    }
    template<typename Value>
    void write(const Value& value, unsigned char* element, const unsigned int& component) {
        static_assert(std::is_trivially_copyable_v<Value>);
        std::memcpy(element + getOffset(component), &value, sizeof value);
    }

private:
    friend class DataRef;
    friend class DataArrayRef;

    /// What copies share: the layout and the packed elements. The bytes are managed by hand because `realloc`
    /// grows and shrinks a large mesh without copying it.
    struct Content : SmartObject {
        Content() = default;
        Content(const Content& source);
        ~Content() override;
        size_t size() const { return static_cast<size_t>(numElements) * stride; }
        void setCapacity(size_t size);

        unsigned char* bytes = nullptr;
        size_t capacity = 0;
        unsigned int numElements = 0;
        unsigned int stride = 0;           ///< bytes of one element
        std::vector<unsigned int> offsets; ///< of each component within an element
    };

    /// To be called before every write.
    void acquireOwnDataContext() {
        if (m_content->getRefCount() > 1) m_content = new Content(*m_content);
    }

    /// For another layout and other data: no reference to an element survives this.
    void replaceContent(SmartPtr<Content> content);

    SmartPtr<Content> m_content;
    DataArrayListener* m_listener = nullptr;
    Lifetime m_lifetime;
    unsigned int m_numReplacements = 0; ///< of the content, so that references can tell
};

} // namespace Brenlix::BASE
