// Built three times with -DPX_SET=base|v2|v3. GCC/Clang vector types carry the common loops to SSE2,
// AVX2, NEON and WebAssembly from one source; only the sampler names x86 instructions.
#include "platform/draw/px.h"
#include <cstring>
#if defined(__wasm_simd128__)
#include <smmintrin.h>
#elif defined(__SSE4_1__)
#include <immintrin.h>
#elif defined(__aarch64__)  // the same intrinsics on NEON, by Debian's libsimde-dev
#define SIMDE_ENABLE_NATIVE_ALIASES
#include <simde/x86/sse4.1.h>
// Lets the sampler's SSE4.1 branch below compile on ARM through the aliases.
#define __SSE4_1__ 1
#endif

// Two steps are needed, since ## and # take their arguments unexpanded: CAT(px_, PX_SET) gives
// px_v2, while CAT2 alone would give px_PX_SET.
#define CAT2(a, b) a##b
#define CAT(a, b) CAT2(a, b)
#define STR2(a) #a
#define STR(a) STR2(a)

namespace platform {
namespace {

// Not std::min and the like: the linker keeps one copy of a template for the whole program, and it could be
// the one that is compiled here for a newer processor.
inline int smaller(int a, int b) { return a < b ? a : b; }
inline int larger(int a, int b) { return a > b ? a : b; }
// Limits to 0..most; most must not be negative.
inline int within(int value, int most) { return value < 0 ? 0 : smaller(value, most); }

#if defined(__AVX2__)
constexpr int N = 8;  // pixels at a time
#else
constexpr int N = 4;
#endif
typedef uint32_t W __attribute__((vector_size(N * 4)));  // whole pixels
// As wide as W, so a cast between the two only reads the same bits as other lanes.
typedef uint16_t H __attribute__((vector_size(N * 4)));  // two of their channels, with room to multiply
// memcpy, because rows may start at any pixel and W would otherwise demand its own alignment.
inline W load(const uint32_t* p) {
    W v;
    std::memcpy(&v, p, sizeof v);
    return v;
}
inline void store(uint32_t* p, W v) { std::memcpy(p, &v, sizeof v); }
inline H even(W v) { return (H)(v & 0x00ff00ff); }      // blue, red
inline H odd(W v) { return (H)(v >> 8 & 0x00ff00ff); }  // green, alpha
// Each lane must be 255 at most, or it spills into the neighbouring channel.
inline W join(H e, H o) { return (W)e | (W)o << 8; }
// The alpha stands in both halves of its pixel, so it lines up with even() as well as odd().
inline H alphas(W v) {
    W a = v >> 24;
    return (H)(a | a << 16);
}
// A rounded x / 255 without a division, for products of two bytes: 10000 gives 39, and 65025 gives
// 255 without leaving 16 bits.
inline H div255(H x) {
    x += 128;
    return (x + (x >> 8)) >> 8;
}
// With 256 for a clear source, d * 256 >> 8 gives d back exactly; 255 would darken it a little at
// each pass.
inline H inv256(H a) {  // 256 for 0, 0 for 255
    H i = 255 - a;
    return i + (i >> 7);
}

// Premultiplied source over destination. The products of the odd channels already have their
// result in the high byte, so a mask replaces the shift. The final sum runs over whole pixels and
// relies on no channel of s being above its alpha; otherwise it would carry into the next channel.
inline W over1(W d, W s) {
    H ia = inv256(alphas(s));
    W e = (W)(even(d) * ia >> 8), o = (W)(odd(d) * ia) & 0xff00ff00;
    return (e | o) + s;
}
// a256 runs from 0 to 256, and 256 leaves the pixel as it is.
inline W scale1(W s, H a256) { return (W)(even(s) * a256 >> 8) | ((W)(odd(s) * a256) & 0xff00ff00); }

#if defined(__AVX2__)
// A window slid over this table makes the mask: for n = 3 it starts at index 5 and takes three -1
// and five 0.
const int32_t ends[2 * N] = {-1, -1, -1, -1, -1, -1, -1, -1, 0, 0, 0, 0, 0, 0, 0, 0};
inline __m256i endMask(int n) { return _mm256_loadu_si256((const __m256i*)(ends + N - n)); }
// Lanes outside the mask read as 0 and their memory is not touched, so a row may end right at the
// end of its buffer.
inline W loadEnd(const uint32_t* p, int n) { return (W)_mm256_maskload_epi32((const int*)p, endMask(n)); }
// n is 1 to 7 and its bits choose the pieces: 7 stores 4, 2 and 1 pixels, moving the remaining
// ones down in x after each.
inline void storeEnd(uint32_t* p, W v, int n) {  // in pieces: masked stores are slow on some processors
    __m128i x = _mm256_castsi256_si128((__m256i)v);
    if (n & 4) {
        _mm_storeu_si128((__m128i*)p, x);
        x = _mm256_extracti128_si256((__m256i)v, 1);
        p += 4;
    }
    if (n & 2) {
        _mm_storel_epi64((__m128i*)p, x);
        x = _mm_srli_si128(x, 8);
        p += 2;
    }
    if (n & 1) {
        int32_t t = _mm_cvtsi128_si32(x);
        std::memcpy(p, &t, 4);
    }
}
#else
inline W loadEnd(const uint32_t* p, int n) {
    W v{};
    for (int i = 0; i < n; ++i) v[i] = p[i];
    return v;
}
inline void storeEnd(uint32_t* p, W v, int n) {
    for (int i = 0; i < n; ++i) p[i] = v[i];
}
#endif

// The last pixels are worked out first, from what was there, and stored last: no loop over single pixels.
template <class F>
inline void rows(uint32_t* d, const uint32_t* s, int n, F f) {
    // Too short for a whole vector: the missing pixels are zero for f, and their results are not
    // stored.
    if (n < N) {
        if (n > 0) storeEnd(d, f(loadEnd(d, n), loadEnd(s, n)), n);
        return;
    }
    // With N = 4 and n = 10 the end covers pixels 6 to 9, while the loop writes 0 to 7. Pixels 6
    // and 7 are done twice, but both times from their old values; loading the end after the loop
    // would blend them twice. So f must depend on nothing but the pixels it is given.
    const int last = n - N;
    const W end = f(load(d + last), load(s + last));
    for (int i = 0; i < last; i += N) store(d + i, f(load(d + i), load(s + i)));
    store(d + last, end);
}

void over(uint32_t* d, const uint32_t* s, int n) {
    rows(d, s, n, [](W d, W s) { return over1(d, s); });
}

void blit(uint32_t* d, int dStride, const uint32_t* s, int sStride, const Run* runs, int count, int from,
          int to) {
    for (int y = 0; y < count; ++y, d += dStride, s += sStride) {
        const Run r = runs[y];
        // Pixels outside x0..x1 are left alone, and those in o0..o1 are copied instead of blended,
        // so they must be opaque. Both spans are first cut to from..to; an empty or reversed span
        // falls through, as over() does nothing for n <= 0.
        const int x0 = larger(r.x0, from), x1 = smaller(r.x1, to);
        const int o0 = larger(r.o0, x0), o1 = smaller(r.o1, x1);
        if (o1 - o0 < 8 * N) {  // short: blending it all beats cutting it up
            over(d + x0, s + x0, x1 - x0);
            continue;
        }
        over(d + x0, s + x0, o0 - x0);
        // A plain copy, through rows() for its handling of the end.
        rows(d + o0, s + o0, o1 - o0, [](W, W s) { return s; });
        over(d + o1, s + o1, x1 - o1);
    }
}

// a counts in 256ths, so 256 is full strength.
void overAlpha(uint32_t* d, const uint32_t* s, int n, int a) {
    H a256 = H{} + uint16_t(a);
    rows(d, s, n, [a256](W d, W s) { return over1(d, scale1(s, a256)); });
}

// The colour is premultiplied. Its inverse alpha is the same for the whole row and is worked out
// once, outside the loop.
void overFill(uint32_t* d, uint32_t c, int n) {
    W s = W{} + c;
    H ia = inv256(alphas(s));
    for (; n >= N; n -= N, d += N) {
        W x = load(d);
        store(d, ((W)(even(x) * ia >> 8) | ((W)(odd(x) * ia) & 0xff00ff00)) + s);
    }
    if (n > 0) storeEnd(d, over1(loadEnd(d, n), s), n);
}

// f gets two channels of each pixel at a time, first blue and red, then green and alpha, with both
// alphas beside them. One formula thus serves colour and alpha, and it must return at most 255 in
// each lane.
template <class F>
inline void blendRows(uint32_t* d, const uint32_t* s, int n, F f) {
    rows(d, s, n, [f](W d, W s) {
        H sa = alphas(s), da = alphas(d);
        return join(f(even(d), even(s), da, sa), f(odd(d), odd(s), da, sa));
    });
}

void blend(Blend mode, uint32_t* d, const uint32_t* s, int n) {
    switch (mode) {
        case Blend::Normal:
            over(d, s, n);
            break;
        case Blend::Add:
            blendRows(d, s, n, [](H d, H s, H, H) {
                // The sum reaches 510 at most, which 16 bits hold, so it can be capped afterwards
                // lane by lane.
                H t = d + s;
                return t > 255 ? H{} + 255 : t;
            });
            break;
        case Blend::Screen:
            blendRows(d, s, n, [](H d, H s, H, H) { return d + s - div255(d * s); });
            break;
        case Blend::Multiply:
            blendRows(d, s, n, [](H d, H s, H da, H sa) {
                // The product where both cover, plus each picture alone where the other is clear.
                // In the alpha lane this comes to sa + da - sa * da. The terms are rounded
                // separately, hence the cap.
                H t = div255(s * d) + div255(s * (255 - da)) + div255(d * (255 - sa));
                return t > 255 ? H{} + 255 : t;
            });
            break;
        case Blend::Overlay:
            blendRows(d, s, n, [](H d, H s, H da, H sa) {
                // Both halves are worked out for all lanes, and the comparison picks one. In the
                // alpha lane d equals da, so hi comes down to sa * da, as in Multiply.
                H lo = div255(s * d) * 2, hi = div255(sa * da) - 2 * div255((da - d) * (sa - s));
                H t = (d * 2 <= da ? lo : hi) + div255(s * (255 - da)) + div255(d * (255 - sa));
                return t > 255 ? H{} + 255 : t;
            });
            break;
    }
}

// Works in place on premultiplied pixels. Multipliers are in 256ths, offsets in steps of a
// channel.
void tint(uint32_t* s, int n, const Tint& t) {
    if (t.kind == Tint::Alpha) {
        H a256 = H{} + uint16_t(t.ma);
        rows(s, s, n, [a256](W, W s) { return scale1(s, a256); });
    } else if (t.kind == Tint::Linear) {  // offsets go with the alpha, so nothing is divided
        for (int i = 0; i < n; ++i) {
            int p = int(s[i]), a = p >> 24 & 255, na = a * t.ma >> 8;
            // An offset is weighed by the pixel's alpha: with r = 64, a = 128, a multiplier of 256
            // and an offset of 20, the result is 64 + 10 = 74. Colours are then limited to the new
            // alpha, which over1() relies on.
            int r = ((p >> 16 & 255) * t.mr + a * t.r) >> 8, g = ((p >> 8 & 255) * t.mg + a * t.g) >> 8,
                b = ((p & 255) * t.mb + a * t.b) >> 8;
            na = na > 255 ? 255 : na;
            s[i] = uint32_t(na << 24 | within(r, na) << 16 | within(g, na) << 8 | within(b, na));
        }
    } else if (t.kind == Tint::Full) {
        // An alpha offset: through straight colours. What is clear stays clear.
        for (int i = 0; i < n; ++i) {
            if (!s[i]) continue;
            uint32_t c = straight(s[i]).argb;
            // Multiplies first, then adds: 100 with a multiplier of 128 and an offset of 30 gives
            // 80.
            auto f = [](int v, int m, int o) {
                v = (v * m >> 8) + o;
                return uint32_t(within(v, 255));
            };
            s[i] = premul(f(int(c >> 24), t.ma, t.a) << 24 | f(int(c >> 16 & 255), t.mr, t.r) << 16 |
                          f(int(c >> 8 & 255), t.mg, t.g) << 8 | f(int(c & 255), t.mb, t.b));
        }
    }
}

// Only the alpha of m counts. Adding a >> 7 turns 255 into 256, so a full mask changes nothing,
// and 0 still clears.
void mask(uint32_t* s, const uint32_t* m, int n) {
    rows(s, m, n, [](W s, W m) {
        H a = alphas(m);
        return scale1(s, a + (a >> 7));
    });
}

// Moves d towards s by a256 / 256, further weighed by the alpha of m if there is one. Unlike
// over(), it also fades d out where s is clear.
void fade(uint32_t* d, const uint32_t* s, const uint32_t* m, int n, int a256) {
    auto mix = [](W d, W s, H w) {
        // The two weights add up to 256, so even 255 * 256 + 128 fits in 16 bits.
        const H rest = 256 - w;
        const H e = (even(d) * rest + even(s) * w + 128) >> 8, o = odd(d) * rest + odd(s) * w + 128;
        return (W)e | ((W)o & 0xff00ff00);
    };
    const H a = H{} + uint16_t(a256);
    if (!m) return rows(d, s, n, [=](W d, W s) { return mix(d, s, a); });
    auto weight = [=](W m) {
        const H w = alphas(m), w256 = w + (w >> 7);
        // 256 * 256 would wrap to 0 in 16 bits, so full strength skips the product; from 255 down
        // it fits.
        return a256 == 256 ? w256 : (H)(w256 * a >> 8);
    };
    if (n < N) {
        if (n > 0) storeEnd(d, mix(loadEnd(d, n), loadEnd(s, n), weight(loadEnd(m, n))), n);
        return;
    }
    // The order of rows(), written out because there are three inputs here.
    const int last = n - N;
    const W end = mix(load(d + last), load(s + last), weight(load(m + last)));
    for (int i = 0; i < last; i += N) store(d + i, mix(load(d + i), load(s + i), weight(load(m + i))));
    store(d + last, end);
}

// Bytes of masks, 8 at a time, the last ones as in rows().
typedef uint8_t B8 __attribute__((vector_size(8)));
// Room for the product of two bytes.
typedef uint16_t H8 __attribute__((vector_size(16)));
template <class F>
inline void bytes(uint8_t* d, const uint8_t* s, int n, F f) {
    // Copies just size bytes, so a short row is not read past its end. Narrowing keeps the low
    // byte, so f must stay within 255.
    const auto work = [f](const uint8_t* d, const uint8_t* s, int size) {
        B8 x{}, y{};
        std::memcpy(&x, d, size_t(size));
        std::memcpy(&y, s, size_t(size));
        return __builtin_convertvector(f(__builtin_convertvector(x, H8), __builtin_convertvector(y, H8)), B8);
    };
    if (n < 8) {
        if (n <= 0) return;
        const B8 v = work(d, s, n);
        std::memcpy(d, &v, size_t(n));
        return;
    }
    const int last = n - 8;
    const B8 end = work(d + last, s + last, 8);
    for (int i = 0; i < last; i += 8) {
        const B8 v = work(d + i, s + i, 8);
        std::memcpy(d + i, &v, 8);
    }
    std::memcpy(d + last, &end, 8);
}

// Joins two coverages as t + m * (255 - t) / 255: 128 and 128 give 192. The result never falls
// below t.
void join(uint8_t* to, const uint8_t* m, int n) {
    bytes(to, m, n, [](H8 t, H8 m) {
        const H8 x = m * (255 - t) + 128;
        return t + ((x + 1 + (x >> 8)) >> 8);  // x / 255
    });
}

// Mixes two rows by part / 256 and keeps the larger of that and what row holds: 200 and 100 with
// part 64 give 175, which replaces a 150 but not a 180.
void foot(uint8_t* row, const uint8_t* above, const uint8_t* further, int n, int part) {
    for (int i = 0; i < n; ++i) {
        const uint8_t v = uint8_t((above[i] * (256 - part) + further[i] * part) >> 8);
        row[i] = row[i] > v ? row[i] : v;
    }
}

// Lays one premultiplied colour through a row of coverage bytes, one byte for each pixel.
void stamp(uint32_t* d, const uint8_t* m, int n, uint32_t c) {
    typedef uint8_t B __attribute__((vector_size(N)));
    const W color = W{} + c;
    const auto through = [color](W d, B m) {
        // Coverage 255 becomes 256, for the colour at full strength, and is doubled into both
        // halves for scale1().
        const W w = __builtin_convertvector(m, W), a = w + (w >> 7);
        return over1(d, scale1(color, (H)(a | a << 16)));
    };
    const auto cover = [m](int i, int size) {
        B v{};
        std::memcpy(&v, m + i, size_t(size));
        return v;
    };
    if (n < N) {
        if (n > 0) storeEnd(d, through(loadEnd(d, n), cover(0, n)), n);
        return;
    }
    const int last = n - N;
    const W end = through(load(d + last), cover(last, N));
    for (int i = 0; i < last; i += N) store(d + i, through(load(d + i), cover(i, N)));
    store(d + last, end);
}

// Moves a picture by part of a pixel, fx and fy in 256ths, with the same four weights for the
// whole row. It reads n + 1 pixels from both r0 and r1.
void shift(uint32_t* out, int n, const uint32_t* r0, const uint32_t* r1, int fx, int fy) {
    // Only w11 is rounded and the others follow by subtraction: fx = 128 and fy = 64 give 32, 96,
    // 32 and 96. The exact sum of 256 keeps a flat colour unchanged and the lanes within 16 bits.
    int w11 = (fx * fy + 128) >> 8, w10 = fx - w11, w01 = fy - w11, w00 = 256 - fx - w01;  // sum 256
    H a = H{} + uint16_t(w00), b = H{} + uint16_t(w10), c = H{} + uint16_t(w01), d = H{} + uint16_t(w11);
    auto f = [&](const uint32_t* p, const uint32_t* q) {
        W p0 = load(p), p1 = load(p + 1), q0 = load(q), q1 = load(q + 1);
        H e = even(p0) * a + even(p1) * b + even(q0) * c + even(q1) * d;
        H o = odd(p0) * a + odd(p1) * b + odd(q0) * c + odd(q1) * d;
        return (W)(e >> 8) | ((W)o & 0xff00ff00);
    };
    int i = 0;
    for (; i + N <= n; i += N) store(out + i, f(r0 + i, r1 + i));
    if (i < n) {
        // The rest goes through padded copies, with one pixel more than is written, for the
        // right-hand neighbour of the last.
        uint32_t p[N + 1] = {}, q[N + 1] = {}, t[N];
        std::memcpy(p, r0 + i, (n - i + 1) * 4u);
        std::memcpy(q, r1 + i, (n - i + 1) * 4u);
        store(t, f(p, q));
        std::memcpy(out + i, t, (n - i) * 4u);
    }
}

// One step of a running box sum. On entry sum lacks the line in, and on return it has already lost
// leaves, so calls must follow line after line with the same sum. The lines just outside the box
// count with the weight outer, which allows widths between whole pixels. Sums are integers, so no
// error builds up. What is written must not overlap the other arrays.
void box(int32_t* __restrict out, int32_t* __restrict sum, int n, const int32_t* __restrict in,
         const int32_t* __restrict leaves, const int32_t* __restrict above, const int32_t* __restrict below,
         float inner, float outer) {
    for (int i = 0; i < n; ++i) {
        const int32_t s = sum[i] + in[i];
        out[i] = int32_t(float(s) * inner + float(above[i] + below[i]) * outer + 0.5f);
        sum[i] = s - leaves[i];
    }
}

#if defined(__SSE4_1__)
// Four pixels. Each gets its 2x2 taps in one register [p00 p01 p10 p11]: maddubs weighs them along x (7
// bits), mulhrs along y. maddubs wants one signed side and the weight can be 128, so the taps are taken less
// 128, and that is added back at the end.
inline __m128i four(const uint32_t* src, int stride, __m128i U, __m128i V) {
    // Puts each channel of the left pixel beside that of the right one, as maddubs adds up
    // neighbouring bytes.
    const __m128i pair = _mm_setr_epi8(0, 4, 1, 5, 2, 6, 3, 7, 8, 12, 9, 13, 10, 14, 11, 15);
    // The whole part of U lies in the low half and that of V in the high half, so one madd gives
    // column + row * stride: column 3, row 2 and stride 100 give 203. The stride must fit in a
    // signed 16-bit number.
    __m128i at =
        _mm_madd_epi16(_mm_or_si128(_mm_srli_epi32(U, 16), _mm_and_si128(V, _mm_set1_epi32(int(0xffff0000)))),
                       _mm_set1_epi32(stride << 16 | 1));
    // The top 7 bits of the fraction: half a pixel, 0x8000, gives 64 of 128.
    __m128i fx = _mm_and_si128(_mm_srli_epi32(U, 9), _mm_set1_epi32(127));
    // For each pixel the bytes 128 - fx and fx.
    __m128i wx = _mm_or_si128(_mm_sub_epi32(_mm_set1_epi32(128), fx), _mm_slli_epi32(fx, 8));
    __m128i wy = _mm_and_si128(_mm_srli_epi32(V, 1), _mm_set1_epi32(0x7fff));  // 15 bits
    uint64_t a01 = uint64_t(_mm_cvtsi128_si64(at)), a23 = uint64_t(_mm_extract_epi64(at, 1));
    // Reads two pixels at p and two a row below, even where their weight is 0, so that memory must
    // be there.
    auto taps = [stride](const uint32_t* p) {
        int64_t b;
        std::memcpy(&b, p + stride, 8);
        return _mm_insert_epi64(_mm_loadl_epi64((const __m128i*)p), b, 1);
    };
    __m128i t0 = taps(src + int32_t(a01)), t1 = taps(src + int32_t(a01 >> 32)), t2 = taps(src + int32_t(a23)),
            t3 = taps(src + int32_t(a23 >> 32));
#if defined(__AVX2__)
    const __m256i pair2 = _mm256_broadcastsi128_si256(pair), flip = _mm256_set1_epi8(-128);
    // Repeats the weight pair of pixel 0 through the low half and that of pixel 1 through the high
    // half; s23 does so for 2 and 3.
    const __m256i s01 = _mm256_setr_epi8(0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 4, 5, 4, 5, 4, 5, 4,
                                         5, 4, 5, 4, 5, 4, 5, 4, 5);
    const __m256i s23 = _mm256_setr_epi8(8, 9, 8, 9, 8, 9, 8, 9, 8, 9, 8, 9, 8, 9, 8, 9, 12, 13, 12, 13, 12,
                                         13, 12, 13, 12, 13, 12, 13, 12, 13, 12, 13);
    // The weights along y in the pixel order 0 2 | 1 3 that the unpacking below leaves.
    const __m256i sy = _mm256_setr_epi8(0, 1, 0, 1, 0, 1, 0, 1, 8, 9, 8, 9, 8, 9, 8, 9, 4, 5, 4, 5, 4, 5, 4,
                                        5, 12, 13, 12, 13, 12, 13, 12, 13);
    __m256i t01 = _mm256_inserti128_si256(_mm256_castsi128_si256(t0), t1, 1),
            t23 = _mm256_inserti128_si256(_mm256_castsi128_si256(t2), t3, 1);
    __m256i wx2 = _mm256_broadcastsi128_si256(wx), wy2 = _mm256_broadcastsi128_si256(wy);
    __m256i h01 = _mm256_maddubs_epi16(_mm256_shuffle_epi8(wx2, s01),
                                       _mm256_xor_si256(_mm256_shuffle_epi8(t01, pair2), flip));
    __m256i h23 = _mm256_maddubs_epi16(_mm256_shuffle_epi8(wx2, s23),
                                       _mm256_xor_si256(_mm256_shuffle_epi8(t23, pair2), flip));
    __m256i top = _mm256_unpacklo_epi64(h01, h23), bot = _mm256_unpackhi_epi64(h01, h23);  // pixels 0 2 | 1 3
    __m256i r =
        _mm256_add_epi16(top, _mm256_mulhrs_epi16(_mm256_sub_epi16(bot, top), _mm256_shuffle_epi8(wy2, sy)));
    // Taking 128 from taps whose weights add up to 128 lowered the sum by 128 * 128. That comes
    // back here, with 64 to round the shift by 7.
    r = _mm256_srli_epi16(_mm256_add_epi16(r, _mm256_set1_epi16(128 * 128 + 64)), 7);
    // Packing leaves the pixels as 0 2 1 3; the shuffle puts them in order.
    return _mm_shuffle_epi32(_mm_packus_epi16(_mm256_castsi256_si128(r), _mm256_extracti128_si256(r, 1)),
                             _MM_SHUFFLE(3, 1, 2, 0));
#else
    const __m128i flip = _mm_set1_epi8(-128), back = _mm_set1_epi16(128 * 128 + 64),
                  s0 = _mm_set1_epi16(0x0100);
    // s0 picks bytes 0 and 1 of wx, and adding 4 * k moves on to the weight pair of pixel k.
    auto along = [&](__m128i t, int k) {
        return _mm_maddubs_epi16(_mm_shuffle_epi8(wx, _mm_add_epi8(s0, _mm_set1_epi8(char(4 * k)))),
                                 _mm_xor_si128(_mm_shuffle_epi8(t, pair), flip));
    };
    __m128i h0 = along(t0, 0), h1 = along(t1, 1), h2 = along(t2, 2), h3 = along(t3, 3);
    const __m128i y01 = _mm_setr_epi8(0, 1, 0, 1, 0, 1, 0, 1, 4, 5, 4, 5, 4, 5, 4, 5),
                  y23 = _mm_setr_epi8(8, 9, 8, 9, 8, 9, 8, 9, 12, 13, 12, 13, 12, 13, 12, 13);
    // Goes from the upper row to the lower by the weight along y: top + (bot - top) * w.
    auto down = [&](__m128i a, __m128i b, __m128i w) {
        __m128i top = _mm_unpacklo_epi64(a, b), bot = _mm_unpackhi_epi64(a, b);
        return _mm_srli_epi16(
            _mm_add_epi16(
                _mm_add_epi16(top, _mm_mulhrs_epi16(_mm_sub_epi16(bot, top), _mm_shuffle_epi8(wy, w))), back),
            7);
    };
    return _mm_packus_epi16(down(h0, h1, y01), down(h2, h3, y23));
#endif
}
// Positions and steps are 16.16 fixed point. Four positions are kept side by side, and each round
// moves them on by four steps.
void sample(uint32_t* out, int n, const uint32_t* src, int stride, int32_t u, int32_t v, int32_t du,
            int32_t dv) {
    __m128i U = _mm_setr_epi32(u, u + du, u + 2 * du, u + 3 * du),
            V = _mm_setr_epi32(v, v + dv, v + 2 * dv, v + 3 * dv);
    const __m128i dU = _mm_set1_epi32(4 * du), dV = _mm_set1_epi32(4 * dv);
    int i = 0;
    for (; i + 4 <= n; i += 4, U = _mm_add_epi32(U, dU), V = _mm_add_epi32(V, dV))
        _mm_storeu_si128((__m128i*)(out + i), four(src, stride, U, V));
    if (i < n) {  // the rest, by the same sums: a row cut in two looks the same
        int32_t a[4], b[4];
        uint32_t t[4];
        for (int k = 0; k < 4; ++k) {
            // Spare lanes repeat the last pixel's position, so no taps are taken beyond the row's
            // own.
            int j = i + k < n ? i + k : n - 1;
            a[k] = u + j * du;
            b[k] = v + j * dv;
        }
        _mm_storeu_si128((__m128i*)t, four(src, stride, _mm_loadu_si128((const __m128i*)a),
                                           _mm_loadu_si128((const __m128i*)b)));
        for (int k = 0; i + k < n; ++k) out[i + k] = t[k];
    }
}
#else
// The same sampling in plain C++, channel by channel.
void sample(uint32_t* out, int n, const uint32_t* src, int stride, int32_t u, int32_t v, int32_t du,
            int32_t dv) {
    for (int i = 0; i < n; ++i, u += du, v += dv) {
        const uint32_t* q = src + (v >> 16) * stride + (u >> 16);
        uint32_t fx = u >> 9 & 127, fy = v >> 9 & 127, r = 0;
        for (int sh = 0; sh < 32; sh += 8) {
            uint32_t t = (q[0] >> sh & 255) * (128 - fx) + (q[1] >> sh & 255) * fx,
                     b = (q[stride] >> sh & 255) * (128 - fx) + (q[stride + 1] >> sh & 255) * fx;
            // Both weights have 7 bits, so the sum is in 16384ths; 8192 rounds it to the nearest.
            r |= (t * (128 - fy) + b * fy + 8192) >> 14 << sh;
        }
        out[i] = r;
    }
}
#endif

}  // namespace

// A const at namespace scope is private to its file unless declared extern first; without this the
// table could not be linked to.
extern const Px CAT(px_, PX_SET);
// Filled by position, so the order must match the fields of Px. The functions themselves stay
// local, which lets the three builds live in one program.
const Px CAT(px_, PX_SET) = {STR(PX_SET), blit,  over, overAlpha, overFill, blend, tint, mask,
                             fade,        stamp, join, foot,      sample,   shift, box};

}  // namespace platform
