#include "conversion/File3ds.h"

#include <algorithm>
#include <cstring>
#include <lib3ds/file.h>
#include <lib3ds/io.h>
#include <mutex>

namespace Brenlix::CONVERSION {

namespace {

/// The stream that lib3ds reads from.
struct Memory {
    static Memory& of(void* self) { return *static_cast<Memory*>(self); }

    static Lib3dsBool error(void* self) { return of(self).failed; }
    static long tell(void* self) { return of(self).position; }

    static long seek(void* self, long offset, Lib3dsIoSeek origin) {
        Memory& memory = of(self);
        if (origin == LIB3DS_SEEK_CUR) offset += memory.position;
        if (origin == LIB3DS_SEEK_END) offset += memory.size;
        memory.position = std::clamp(offset, 0L, memory.size);
        return 0;
    }

    static size_t read(void* self, void* buffer, size_t size) {
        Memory& memory = of(self);
        if (size > static_cast<size_t>(memory.size - memory.position)) {
            memory.failed = true;
            std::memset(buffer, 0, size);
            return 0;
        }
        std::memcpy(buffer, memory.data + memory.position, size);
        memory.position += static_cast<long>(size);
        return size;
    }

    const char* data;
    long size;
    long position = 0;
    bool failed = false;
};

} // namespace

File3ds read3ds(const QByteArray& content) {
    Memory memory{content.constData(), content.size()};
    const std::unique_ptr<Lib3dsIo, void (*)(Lib3dsIo*)> io(
        lib3ds_io_new(&memory, Memory::error, Memory::seek, Memory::tell, Memory::read, nullptr),
        lib3ds_io_free);
    File3ds file(lib3ds_file_new(), lib3ds_file_free);

    static std::mutex mutex; // the library tracks the depth of its chunks in a static buffer
    const std::lock_guard lock(mutex);
    if (!io || !file || !lib3ds_file_read(file.get(), io.get()) || memory.failed) file.reset();
    return file;
}

} // namespace Brenlix::CONVERSION
