#include "globals/files/DataFileCipher.h"

#include "globals/logging/logging.h"

#include <QtConcurrent>
#include <cryptopp/aes.h>
#include <cryptopp/modes.h>
#include <cryptopp/osrng.h>
#include <cryptopp/sha.h>
#include <cstring>
#include <limits>
#include <stdexcept>
#include <sys/mman.h>

namespace Brenlix {

namespace {

using CryptoPP::AES;
using Byte = CryptoPP::byte;
using Mode = CryptoPP::CBC_Mode<AES>;

constexpr int BLOCK = AES::BLOCKSIZE;
constexpr int HEADER = 1 + BLOCK; ///< pad count and initialisation vector
constexpr int STRETCH = 4 << 20;  ///< what one thread deciphers at a time

const Byte* bytes(const QByteArray& data) {
    return reinterpret_cast<const Byte*>(data.constData());
}

/// SHA-1 of the second half of the pass phrase, then SHA-1 of the first, cut to the length of a key.
CryptoPP::SecByteBlock cipherKey(const QByteArray& passPhrase) {
    const size_t size = std::strlen(passPhrase.constData()); // what follows a zero byte doesn't count
    const size_t half = size / 2;
    CryptoPP::SecByteBlock key(2 * CryptoPP::SHA1::DIGESTSIZE);
    CryptoPP::SHA1().CalculateDigest(key, bytes(passPhrase) + half, size - half);
    CryptoPP::SHA1().CalculateDigest(key + CryptoPP::SHA1::DIGESTSIZE, bytes(passPhrase), half);
    key.resize(AES::MAX_KEYLENGTH);
    return key;
}

/// Touching 100 MB of fresh memory page by page takes longer than enciphering them, so large buffers
/// ask for large pages.
QByteArray newBuffer(qint64 size) {
    constexpr qint64 LARGE = 4 << 20;
    constexpr quintptr PAGE = 4096;
    if (size > std::numeric_limits<int>::max()) throw std::length_error("the data are too large");
    QByteArray buffer(static_cast<int>(size), Qt::Uninitialized);
    if (size >= LARGE) {
        const auto begin = (reinterpret_cast<quintptr>(buffer.data()) + PAGE - 1) / PAGE * PAGE;
        madvise(reinterpret_cast<void*>(begin), static_cast<size_t>(size) - PAGE, MADV_HUGEPAGE);
    }
    return buffer;
}

} // namespace

QByteArray encipher(const QByteArray& plain, const QByteArray& passPhrase) {
    const int rest = plain.size() % BLOCK;
    const int whole = plain.size() - rest;
    const int padding = rest ? BLOCK - rest : 0;

    QByteArray blob = newBuffer(qint64(HEADER) + plain.size() + padding);
    const auto header = reinterpret_cast<Byte*>(blob.data());
    header[0] = static_cast<Byte>(padding);
    CryptoPP::OS_GenerateRandomBlock(false, header + 1, BLOCK);

    const CryptoPP::SecByteBlock key = cipherKey(passPhrase);
    Mode::Encryption cipher(key, key.size(), header + 1);
    if (whole) cipher.ProcessData(header + HEADER, bytes(plain), whole);
    if (rest) {
        Byte last[BLOCK] = {};
        std::memcpy(last, bytes(plain) + whole, rest);
        cipher.ProcessData(header + HEADER + whole, last, BLOCK);
    }
    return blob;
}

QByteArray decipher(const QByteArray& blob, const QByteArray& passPhrase) {
    const int size = blob.size() - HEADER;
    if (size < 0 || size % BLOCK) throw std::invalid_argument("the enciphered data are cut off");
    const int padding = bytes(blob)[0];
    if (padding >= BLOCK || padding > size) throw std::invalid_argument("the enciphered data are damaged");

    const CryptoPP::SecByteBlock key = cipherKey(passPhrase);
    QByteArray plain = newBuffer(size);
    const auto target = reinterpret_cast<Byte*>(plain.data());
    const auto decipherFrom = [&](int begin) {
        const Byte* source = bytes(blob) + HEADER + begin;
        Mode::Decryption(key, key.size(), source - BLOCK)
            .ProcessData(target + begin, source, std::min(STRETCH, size - begin));
    };

    // Any stretch can be deciphered by itself: its initialisation vector is the block before it.
    std::vector<int> stretches;
    for (qint64 begin = 0; begin < size; begin += STRETCH)
        stretches.push_back(static_cast<int>(begin));
    if (stretches.size() > 1)
        QtConcurrent::blockingMap(stretches, decipherFrom);
    else
        std::for_each(stretches.begin(), stretches.end(), decipherFrom);

    plain.truncate(size - padding);
    return plain;
}

void logDataFileException() {
    try {
        throw;
    } catch (const std::exception& exception) {
        logError(std::string("Catched exception \"") + exception.what() + "\" while opening a data file.");
    } catch (...) {
        logError("Catched an unknown exception while opening a data file.");
    }
}

} // namespace Brenlix
