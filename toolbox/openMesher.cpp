#include "toolbox/openMesher.h"

#include <QFileInfo>
#include <QLibrary>
#include <dlfcn.h>
#include <future>
#include <stdexcept>

namespace Brenlix::TOOLBOX {

namespace {

/// It lies beside this library.
const MESHER::Mesher* open() {
    Dl_info here{};
    dladdr(reinterpret_cast<void*>(&open), &here);
    QLibrary library(QFileInfo(QFile::decodeName(here.dli_fname)).path() + "/libbrenlix-mesher.so");
    const auto getMesher = reinterpret_cast<decltype(&MESHER::getMesher)>(library.resolve("getMesher"));
    if (!getMesher)
        throw std::runtime_error("Could not open the mesher: " + library.errorString().toStdString());
    return getMesher();
}

const std::shared_future<const MESHER::Mesher*>& mesherInOpening() {
    static const std::shared_future<const MESHER::Mesher*> mesher = std::async(std::launch::async, open);
    return mesher;
}

} // namespace

const MESHER::Mesher& openMesher() {
    return *mesherInOpening().get();
}

void prepareMesher() {
    mesherInOpening();
}

} // namespace Brenlix::TOOLBOX
