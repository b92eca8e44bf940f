// Enciphering and deciphering data files, beside the bare cipher on one buffer of the same size.

#include "globals/files/DataFileCreator.h"
#include "globals/files/DataFileReader.h"

#include <benchmark/benchmark.h>
#include <cryptopp/aes.h>
#include <cryptopp/modes.h>

using namespace Brenlix;

namespace {

template<typename Function>
void measure(benchmark::State& state, Function work) {
    const auto size = state.range(0) * 1000 * 1000;
    const QByteArray data(static_cast<int>(size), 'd');
    work(state, data);
    state.SetBytesProcessed(state.iterations() * size);
}

void encipher(benchmark::State& state) {
    measure(state, [](benchmark::State& runs, const QByteArray& data) {
        for (auto _ : runs)
            benchmark::DoNotOptimize(DataFileCreator::encryptData(data, "phrase"));
    });
}

void decipher(benchmark::State& state) {
    measure(state, [](benchmark::State& runs, const QByteArray& data) {
        const QByteArray blob = DataFileCreator::encryptData(data, "phrase");
        for (auto _ : runs)
            benchmark::DoNotOptimize(DataFileReader::decryptData(blob, "phrase"));
    });
}

template<typename Cipher>
void bareCipher(benchmark::State& state) {
    measure(state, [](benchmark::State& runs, QByteArray buffer) {
        const CryptoPP::byte key[32] = {};
        const auto bytes = reinterpret_cast<CryptoPP::byte*>(buffer.data());
        for (auto _ : runs)
            Cipher(key, sizeof key, key).ProcessData(bytes, bytes, buffer.size());
    });
}

} // namespace

// In MB. Wall time, since deciphering uses several threads.
#define SIZES Arg(1)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond)->UseRealTime()
BENCHMARK(encipher)->SIZES;
BENCHMARK_TEMPLATE(bareCipher, CryptoPP::CBC_Mode<CryptoPP::AES>::Encryption)->SIZES;
BENCHMARK(decipher)->SIZES;
BENCHMARK_TEMPLATE(bareCipher, CryptoPP::CBC_Mode<CryptoPP::AES>::Decryption)->SIZES;
