#include "DataFrameChecksum.h"

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace {

constexpr quint32 powerOf31(int exponent) {
    return exponent == 0 ? 1 : 31 * powerOf31(exponent - 1);
}

#ifdef __SSE2__

// Takes whole blocks of 32 bytes off the front and gives their sum.
quint32 sumOfBlocks(QByteArrayView* data) {
    constexpr qsizetype blockSize = 32;
    // Each half of a vector sums up four neighbours of every block. The eight such sums don't wait for each
    // other and are put together at the end.
    const __m128i blockFactor = _mm_set1_epi64x(powerOf31(blockSize));
    const __m128i factors =
        _mm_set_epi16(1, 31, powerOf31(2), powerOf31(3), 1, 31, powerOf31(2), powerOf31(3));
    const auto add = [&](__m128i* sums, __m128i eightBytesTwice) {
        const __m128i bytes = _mm_srai_epi16(eightBytesTwice, 8);
        const __m128i pairs = _mm_madd_epi16(bytes, factors);
        const __m128i fours = _mm_add_epi32(pairs, _mm_srli_epi64(pairs, 32));
        *sums = _mm_add_epi32(_mm_mul_epu32(*sums, blockFactor), fours);
    };
    __m128i sums[4] = {};
    for (; data->size() >= blockSize; *data = data->sliced(blockSize)) {
        const auto* const vectors = reinterpret_cast<const __m128i*>(data->data());
        const __m128i first = _mm_loadu_si128(vectors);
        const __m128i second = _mm_loadu_si128(vectors + 1);
        add(&sums[0], _mm_unpacklo_epi8(first, first));
        add(&sums[1], _mm_unpackhi_epi8(first, first));
        add(&sums[2], _mm_unpacklo_epi8(second, second));
        add(&sums[3], _mm_unpackhi_epi8(second, second));
    }
    quint32 sum = 0;
    for (const __m128i& halves : sums) {
        sum = sum * powerOf31(4) + quint32(_mm_cvtsi128_si32(halves));
        sum = sum * powerOf31(4) + quint32(_mm_cvtsi128_si32(_mm_srli_si128(halves, 8)));
    }
    return sum;
}

#else

quint32 sumOfBlocks(QByteArrayView*) {
    return 0;
}

#endif

} // namespace

qint32 dataFrameChecksum(QByteArrayView data) {
    quint32 sum = sumOfBlocks(&data);
    const auto* byte = reinterpret_cast<const qint8*>(data.data());
    const auto* const end = byte + data.size();
    // Four bytes a step do not wait for each other's multiplication, which doubles the speed.
    for (; end - byte >= 4; byte += 4)
        sum = sum * powerOf31(4) + quint32(byte[0]) * powerOf31(3) + quint32(byte[1]) * powerOf31(2) +
              quint32(byte[2]) * 31 + quint32(byte[3]);
    for (; byte < end; ++byte)
        sum = sum * 31 + quint32(*byte);
    return qint32(sum);
}
