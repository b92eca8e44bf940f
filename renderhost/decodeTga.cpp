#include "renderhost/decodeTga.h"

#include "renderhost/decodeImage.h"

#include <algorithm>
#include <vector>

namespace Brenlix::RENDERHOST {

namespace {

enum E_Content { INDICES = 1, COLOURS = 2, GREYS = 3, PACKED = 8 };
enum E_Flag { FROM_RIGHT = 0x10, FROM_TOP = 0x20 };

/// Takes numbers from a file, one after the other. Behind its end they are 0.
class Numbers {
public:
    explicit Numbers(const QByteArray& file) : m_next(file.begin()), m_end(file.end()) {}

    unsigned take(unsigned numBytes) {
        unsigned number = 0;
        for (unsigned i = 0; i < numBytes; ++i)
            if (m_next < m_end)
                number |= unsigned(quint8(*m_next++)) << 8 * i;
            else
                m_isCut = true;
        return number;
    }

    void skip(unsigned numBytes) {
        while (numBytes-- > 0)
            take(1);
    }

    bool isCut() const { return m_isCut; } ///< more was taken than there is

private:
    QByteArray::const_iterator m_next, m_end;
    bool m_isCut = false;
};

bool isDepth(unsigned bits) {
    return bits == 8 || bits == 15 || bits == 16 || bits == 24 || bits == 32;
}

unsigned takeValue(Numbers& numbers, unsigned bits) {
    return numbers.take((bits + 7) / 8);
}

QRgb takeColour(Numbers& numbers, unsigned bits) {
    const unsigned value = takeValue(numbers, bits);
    const auto fiveBits = [value](int index) { return int(value >> 5 * index & 31) * 255 / 31; };
    if (bits == 8) return qRgb(int(value), int(value), int(value));
    if (bits <= 16) return qRgb(fiveBits(2), fiveBits(1), fiveBits(0));
    return bits == 24 ? value | 0xff000000 : value;
}

/// `take` gives the next pixel. Packed ones come in packets: some that differ, or one for all.
template<typename TakePixel>
bool fill(QImage& image, Numbers& numbers, bool isPacked, const TakePixel& take) {
    constexpr unsigned ONE_FOR_ALL = 0x80;
    auto* next = reinterpret_cast<QRgb*>(image.bits());
    const auto* const end = next + image.width() * image.height();
    while (next < end && !numbers.isCut()) {
        const unsigned packet = isPacked ? numbers.take(1) : 0;
        const QRgb first = *next++ = take();
        for (unsigned more = packet % ONE_FOR_ALL; more > 0 && next < end; --more)
            *next++ = packet & ONE_FOR_ALL ? first : take();
    }
    return !numbers.isCut();
}

} // namespace

QImage decodeTga(const QByteArray& file) {
    Numbers numbers(file);
    const unsigned nameLength = numbers.take(1), hasPalette = numbers.take(1), kind = numbers.take(1);
    const unsigned firstColour = numbers.take(2), numColours = numbers.take(2), colourBits = numbers.take(1);
    numbers.skip(4); // its place on a screen
    const int width = int(numbers.take(2)), height = int(numbers.take(2));
    const unsigned bits = numbers.take(1), flags = numbers.take(1);
    numbers.skip(nameLength);
    const unsigned content = kind & ~PACKED;
    if (content < INDICES || content > GREYS || !isDepth(bits) || (hasPalette && !isDepth(colourBits)))
        return {};

    std::vector<QRgb> palette(firstColour);
    for (unsigned i = 0; hasPalette && i < numColours; ++i)
        palette.push_back(takeColour(numbers, colourBits));
    if (numbers.isCut() || !mayHaveRoom({width, height})) return {};

    QImage image(width, height, QImage::Format_ARGB32);
    const bool isWhole = !image.isNull() && fill(image, numbers, kind & PACKED, [&] {
        if (content != INDICES) return takeColour(numbers, bits);
        const unsigned index = takeValue(numbers, bits);
        return index < palette.size() ? palette[index] : qRgb(0, 0, 0);
    });
    return isWhole ? image.mirrored(flags & FROM_RIGHT, !(flags & FROM_TOP)) : QImage();
}

} // namespace Brenlix::RENDERHOST
