#include "platform/picture/film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <deque>

namespace platform {

namespace {

constexpr double soundAhead = 0.5;  // seconds

struct Track {
  int index = -1;
  AVCodecContext* decoder = nullptr;
  double unit = 0;  // seconds
  ~Track() { avcodec_free_context(&decoder); }

  bool open(AVFormatContext* file, AVMediaType kind) {
    const AVCodec* codec = nullptr;
    index = av_find_best_stream(file, kind, -1, -1, &codec, 0);
    if (index < 0) return false;
    decoder = avcodec_alloc_context3(codec);
    unit = av_q2d(file->streams[index]->time_base);
    return avcodec_parameters_to_context(decoder, file->streams[index]->codecpar) >= 0 &&
           avcodec_open2(decoder, codec, nullptr) >= 0;
  }
};

}  // namespace

struct FilmReader::State {
  AVFormatContext* file = nullptr;
  Track pictures, sound;
  AVPacket* packet = av_packet_alloc();
  AVFrame* shown = av_frame_alloc();
  std::deque<AVFrame*> waiting;  // pictures whose time has not come
  SwsContext* scaler = nullptr;
  SwrContext* resampler = nullptr;
  bool isNew = false, atEnd = false;
  double soundUntil = 0;
  std::vector<int16_t> samples;

  ~State() {
    swr_free(&resampler);
    sws_freeContext(scaler);
    for (AVFrame*& picture : waiting) av_frame_free(&picture);
    av_frame_free(&shown);
    av_packet_free(&packet);
    avformat_close_input(&file);
  }

  double timeOf(const AVFrame* picture) const { return picture->best_effort_timestamp * pictures.unit; }

  void readPictures() {
    AVFrame* picture = av_frame_alloc();
    while (avcodec_receive_frame(pictures.decoder, picture) >= 0) {
      waiting.push_back(picture);
      picture = av_frame_alloc();
    }
    av_frame_free(&picture);
  }

  void readSamples() {
    AVFrame* frame = av_frame_alloc();
    while (avcodec_receive_frame(sound.decoder, frame) >= 0) {
      const int most = swr_get_out_samples(resampler, frame->nb_samples);
      const size_t first = samples.size();
      samples.resize(first + size_t(std::max(most, 0)) * filmSoundChannels);
      auto* out = reinterpret_cast<uint8_t*>(samples.data() + first);
      const int count =
        swr_convert(resampler, &out, most, const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
      samples.resize(first + size_t(std::max(count, 0)) * filmSoundChannels);
      soundUntil = frame->best_effort_timestamp * sound.unit + double(frame->nb_samples) / frame->sample_rate;
    }
    av_frame_free(&frame);
  }

  // Decodes the next piece of the file; at its end what the decoder still holds comes out.
  void readPacket() {
    atEnd = av_read_frame(file, packet) < 0;
    if (atEnd || packet->stream_index == pictures.index) {
      avcodec_send_packet(pictures.decoder, atEnd ? nullptr : packet);
      readPictures();
    } else if (resampler && packet->stream_index == sound.index && avcodec_send_packet(sound.decoder, packet) >= 0) {
      readSamples();
    }
    av_packet_unref(packet);
  }
};

FilmReader::FilmReader(const std::string& path) : m_state(std::make_unique<State>()) {
  State& s = *m_state;
  av_log_set_level(AV_LOG_ERROR);
  if (avformat_open_input(&s.file, path.c_str(), nullptr, nullptr) < 0) {
    m_error = "cannot be opened";
    return;
  }
  if (avformat_find_stream_info(s.file, nullptr) < 0 || !s.pictures.open(s.file, AVMEDIA_TYPE_VIDEO) || width() <= 0) {
    m_error = "holds no pictures that can be decoded";
    return;
  }
  if (!s.sound.open(s.file, AVMEDIA_TYPE_AUDIO)) return;
  AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
  swr_alloc_set_opts2(&s.resampler, &stereo, AV_SAMPLE_FMT_S16, filmSoundRate, &s.sound.decoder->ch_layout,
                      s.sound.decoder->sample_fmt, s.sound.decoder->sample_rate, 0, nullptr);
  if (swr_init(s.resampler) < 0) swr_free(&s.resampler);
}

FilmReader::~FilmReader() = default;
int FilmReader::width() const { return m_state->pictures.decoder->width; }
int FilmReader::height() const { return m_state->pictures.decoder->height; }

bool FilmReader::advance(double time) {
  State& s = *m_state;
  const auto needsMore = [&] {
    return s.waiting.empty() || s.timeOf(s.waiting.back()) <= time || (s.resampler && s.soundUntil < time + soundAhead);
  };
  while (!s.atEnd && needsMore()) s.readPacket();
  while (!s.waiting.empty() && s.timeOf(s.waiting.front()) <= time) {
    av_frame_free(&s.shown);
    s.shown = s.waiting.front();
    s.waiting.pop_front();
    s.isNew = true;
  }
  return !s.waiting.empty();
}

bool FilmReader::takePicture(Image& image) {
  State& s = *m_state;
  if (!s.isNew) return false;
  s.isNew = false;
  const int w = s.shown->width, h = s.shown->height;
  if (image.width != w || image.height != h) image = Image(w, h);
  s.scaler = sws_getCachedContext(s.scaler, w, h, static_cast<AVPixelFormat>(s.shown->format), w, h, AV_PIX_FMT_RGBA,
                                  SWS_BILINEAR | SWS_ACCURATE_RND | SWS_FULL_CHR_H_INT, nullptr, nullptr, nullptr);
  uint8_t* rows[] = {reinterpret_cast<uint8_t*>(&image.at(0, h - 1))};  // the top row is the last one
  const int strides[] = {-w * 4};
  return s.scaler && sws_scale(s.scaler, s.shown->data, s.shown->linesize, 0, h, rows, strides) == h;
}

std::vector<int16_t> FilmReader::takeSound() { return std::exchange(m_state->samples, {}); }

}  // namespace platform
