/*
 * Turns float samples into 16-bit sound files in memory. WriteWav stores them plainly; WriteQoa
 * passes both channels to Encode, which cuts them into frames and has EncodeSlice pack up to 20
 * samples at a time into 64 bits. Each channel has a Predictor whose state runs on from slice to
 * slice and frame to frame, so a channel's slices must be encoded in order. The tables and the
 * predictor's arithmetic must match the decoder's bit for bit, or the error grows with each
 * sample.
 */
using System.Buffers.Binary;
using System.Runtime.Intrinsics;

namespace Zentor.Content.Sounds;

/// <summary>Writes WAV (short effects) and QOA (music, a fifth of the size).</summary>
public static class SoundFile
{
    /// <summary>
    /// A QOA frame holds at most 256 slices for each channel, which is 5120 samples.
    /// </summary>
    private const int SliceLength = 20, FrameLength = 256 * SliceLength;

    private static readonly int[] _scales = [1, 7, 21, 45, 84, 138, 211, 304, 421, 562, 731, 928, 1157, 1419, 1715, 2048];
    private static readonly double[] _levels = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];
    /// <summary>
    /// Halves round away from zero, as the format demands: scale 1 with level 2.5 gives 3, where
    /// the default rounding would give 2.
    /// </summary>
    private static readonly int[][] _steps =
        [.. _scales.Select(scale => _levels.Select(level => (int)Math.Round(scale * level, MidpointRounding.AwayFromZero)).ToArray())];
    /// <summary>
    /// Maps a rounded distance, plus 8, to the index of a level near it: distance 3 reads entry 11,
    /// which is code 2, level 2.5.
    /// </summary>
    private static readonly int[] _nearest = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6]; // for -8 to 8 scales

    public static byte[] WriteWav(Stereo sound)
    {
        // Channels that differ by less than about three 16-bit steps are stored once, which halves
        // the file.
        bool mono = Enumerable.Range(0, sound.Length).All(i => Math.Abs(sound.Left[i] - sound.Right[i]) < 1e-4);
        short[][] channels = mono ? [Samples(sound.Left)] : [Samples(sound.Left), Samples(sound.Right)];
        int width = 2 * channels.Length, size = width * sound.Length;
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        // The RIFF size counts what follows it: 4 bytes for "WAVE", 24 for the format block, 8 for
        // the data header, then the samples.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels.Length);
        writer.Write(Stereo.Rate);
        writer.Write(Stereo.Rate * width);
        writer.Write((short)width);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (int i = 0; i < sound.Length; i++)
            foreach (short[] channel in channels)
                writer.Write(channel[i]);
        return file.ToArray();
    }

    /// <summary>
    /// Encodes QOA. For a loop the end is encoded first, to begin the file with the predictor's state at the end: then the seam
    /// sounds as clean as the rest.
    /// </summary>
    public static byte[] WriteQoa(Stereo sound, bool loop)
    {
        short[][] channels = [Samples(sound.Left), Samples(sound.Right)];
        Predictor[] predictors = [new Predictor(), new Predictor()];
        // The bytes of this first pass are dropped; only the state it leaves in the predictors is
        // used. Up to four frames, 20480 samples, are enough to settle it.
        if (loop)
            Encode([.. channels.Select(channel => channel[^Math.Min(channel.Length, 4 * FrameLength)..])], predictors);
        return Encode(channels, predictors);
    }

    /// <summary>
    /// Clamping comes before the cast, so that peaks above full scale flatten instead of wrapping
    /// to the other sign.
    /// </summary>
    private static short[] Samples(float[] channel) =>
        Array.ConvertAll(channel, sample => (short)Math.Clamp(Math.Round(sample * 32767), -32768, 32767));

    private static byte[] Encode(short[][] channels, Predictor[] predictors)
    {
        int length = channels[0].Length, slices = (length + SliceLength - 1) / SliceLength;
        int frames = (length + FrameLength - 1) / FrameLength;
        // The exact size is computed first. 5121 stereo samples need 2 frames and 257 slices for
        // each channel: 8 + 2 * 40 + 257 * 16 = 4200 bytes.
        byte[] file = new byte[8 + frames * (8 + 16 * channels.Length) + slices * 8 * channels.Length];
        "qoaf"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(4), length);
        int at = 8;
        for (int start = 0; start < length; start += FrameLength)
        {
            int count = Math.Min(FrameLength, length - start);
            int size = 8 + channels.Length * (16 + 8 * ((count + SliceLength - 1) / SliceLength));
            // From the top: 8 bits of channel count, 24 of rate, 16 of samples per channel, 16 of
            // frame size, header included. A full stereo frame has 4136 bytes.
            ulong head = ((ulong)channels.Length << 56) | ((ulong)Stereo.Rate << 32) | ((ulong)count << 16) | (uint)size;
            BinaryPrimitives.WriteUInt64BigEndian(file.AsSpan(at), head);
            at += 8;
            foreach (Predictor predictor in predictors)
            {
                // The state is written before the slices change it, since the decoder starts the
                // frame from it.
                predictor.Write(file.AsSpan(at));
                at += 16;
            }

            int first = at;
            // Channels can run in parallel because each has its own predictor and its own places
            // in the file: slices alternate between the channels.
            Parallel.For(0, channels.Length, c =>
            {
                for (int slice = 0; slice * SliceLength < count; slice++)
                    BinaryPrimitives.WriteUInt64BigEndian(file.AsSpan(first + 8 * (slice * channels.Length + c)),
                        EncodeSlice(channels[c].AsSpan(start + slice * SliceLength, Math.Min(SliceLength, count - slice * SliceLength)),
                            ref predictors[c]));
            });
            at += size - 8 - 16 * channels.Length;
        }

        return file;
    }

    /// <summary>Tries all sixteen scales and keeps the one with the smallest error.</summary>
    private static ulong EncodeSlice(ReadOnlySpan<short> samples, ref Predictor predictor)
    {
        long best = long.MaxValue;
        ulong result = 0;
        Predictor kept = predictor;
        for (int scale = 0; scale < 16; scale++)
        {
            // Each scale starts from a copy of the state before the slice; only the winner's copy
            // is kept.
            Predictor trial = predictor;
            ulong slice = (ulong)scale;
            long error = 0;
            foreach (short sample in samples)
            {
                int predicted = trial.Next();
                int distance = (int)Math.Round((double)(sample - predicted) / _scales[scale], MidpointRounding.AwayFromZero);
                int code = _nearest[Math.Clamp(distance, -8, 8) + 8];
                int step = _steps[scale][code];
                // The predictor learns from the decoded value and not from the true sample,
                // because that is all the decoder has.
                int decoded = Math.Clamp(predicted + step, -32768, 32767);
                long off = sample - decoded;
                error += off * off + trial.Penalty();
                // A scale that is already no better than the best is given up. Its partial slice
                // cannot be kept, since the test below needs a smaller error.
                if (error >= best)
                    break;
                trial.Learn(decoded, step);
                slice = (slice << 3) | (uint)code;
            }

            // A short last slice is shifted up to keep its scale in the top 4 bits: 12 samples
            // leave 3 * 8 = 24 empty bits.
            if (error < best)
                (best, kept, result) = (error, trial, slice << (3 * (SliceLength - samples.Length)));
        }

        predictor = kept;
        return result;
    }

    /// <summary>Predicts each sample from the last four, exactly as the decoder does.</summary>
    private struct Predictor()
    {
        private Vector128<int> _history;
        /// <summary>
        /// At 13 fractional bits these weights are -1 and 2: the first guess continues a straight
        /// line, twice the last sample minus the one before.
        /// </summary>
        private Vector128<int> _weights = Vector128.Create(0, 0, -(1 << 13), 1 << 14);

        public readonly int Next() => Vector128.Sum(_weights * _history) >> 13;

        public void Learn(int sample, int step)
        {
            Vector128<int> delta = Vector128.Create(step >> 4);
            // Each weight moves by a sixteenth of the step, up or down by the sign of its old
            // sample, so this must come before the history shifts.
            _weights += Vector128.ConditionalSelect(Vector128.LessThan(_history, Vector128<int>.Zero), -delta, delta);
            _history = Vector128.Shuffle(_history, Vector128.Create(1, 2, 3, 3)).WithElement(3, sample);
        }

        /// <summary>Keeps the weights small: the file has 16 bits for each.</summary>
        public readonly long Penalty()
        {
            long sum = 0;
            for (int i = 0; i < 4; i++)
                sum += (long)_weights[i] * _weights[i];
            // The penalty begins when the sum of squares reaches 2304 << 18, which is 24576
            // squared; a single weight is thus discouraged well before 32767.
            long over = Math.Max(0, (sum >> 18) - 0x8ff);
            return over * over;
        }

        public readonly void Write(Span<byte> target)
        {
            for (int i = 0; i < 4; i++)
            {
                BinaryPrimitives.WriteInt16BigEndian(target[(2 * i)..], (short)_history[i]);
                BinaryPrimitives.WriteInt16BigEndian(target[(8 + 2 * i)..], (short)_weights[i]);
            }
        }
    }
}
