#pragma once

#include <QByteArray>

namespace Brenlix {

/// The enciphered form of one content, as `DataFileCreator` writes and `DataFileReader` reads it:
/// the number of padding bytes (1 byte), the initialisation vector (16 bytes), then the content with
/// its padding in AES-256, CBC mode. Nothing in it tells whether the pass phrase was right.
///
/// The pass phrase is UTF-8 text. Both functions throw when they can't do their work.
QByteArray encipher(const QByteArray& plain, const QByteArray& passPhrase);
QByteArray decipher(const QByteArray& blob, const QByteArray& passPhrase);

/// Call it in a `catch (...)`: writes the exception in flight to the active log.
void logDataFileException();

} // namespace Brenlix
