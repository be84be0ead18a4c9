#include "platform/picture/film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>

namespace platform {

namespace {

void check(int result, const char* what) {
  if (result < 0) throw std::runtime_error(std::string("The film writer cannot ") + what);
}

}  // namespace

struct FilmWriter::State {
  AVFormatContext* file = nullptr;
  AVCodecContext *pictures = nullptr, *sound = nullptr;
  AVStream *pictureTrack = nullptr, *soundTrack = nullptr;
  AVFrame* frame = nullptr;
  AVPacket* packet = av_packet_alloc();
  SwsContext* scaler = nullptr;
  int64_t count = 0;

  ~State() {
    sws_freeContext(scaler);
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&pictures);
    avcodec_free_context(&sound);
    if (file) avio_closep(&file->pb);
    avformat_free_context(file);
  }

  AVCodecContext* encoderOf(std::initializer_list<AVCodecID> kinds) {
    for (AVCodecID kind : kinds)
      if (const AVCodec* codec = avcodec_find_encoder(kind)) return avcodec_alloc_context3(codec);
    throw std::runtime_error("The film writer has no encoder");
  }

  AVStream* open(AVCodecContext* encoder) {
    if (file->oformat->flags & AVFMT_GLOBALHEADER) encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    check(avcodec_open2(encoder, nullptr, nullptr), "start its encoder");
    AVStream* track = avformat_new_stream(file, nullptr);
    check(avcodec_parameters_from_context(track->codecpar, encoder), "describe a track");
    track->time_base = encoder->time_base;
    return track;
  }

  void encode(AVCodecContext* encoder, AVStream* track, const AVFrame* content) {
    check(avcodec_send_frame(encoder, content), "encode");
    while (avcodec_receive_packet(encoder, packet) >= 0) {
      if (encoder == pictures) packet->duration = 1;  // else the last picture has no time to show
      av_packet_rescale_ts(packet, encoder->time_base, track->time_base);
      packet->stream_index = track->index;
      check(av_interleaved_write_frame(file, packet), "write");
    }
  }
};

FilmWriter::FilmWriter(const std::string& path, int width, int height, int picturesPerSecond)
  : m_state(std::make_unique<State>()) {
  State& s = *m_state;
  av_log_set_level(AV_LOG_ERROR);
  check(avformat_alloc_output_context2(&s.file, nullptr, "mp4", path.c_str()), "make an MP4 file");
  s.pictures = s.encoderOf({AV_CODEC_ID_H264, AV_CODEC_ID_MPEG4});
  s.pictures->width = width;
  s.pictures->height = height;
  s.pictures->time_base = {1, picturesPerSecond};
  s.pictures->pix_fmt = AV_PIX_FMT_YUV420P;
  s.pictures->bit_rate = 6'000'000;
  av_opt_set(s.pictures->priv_data, "crf", "20", 0);
  s.pictureTrack = s.open(s.pictures);
  s.sound = s.encoderOf({AV_CODEC_ID_AAC});
  s.sound->sample_rate = filmSoundRate;
  s.sound->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
  s.sound->sample_fmt = AV_SAMPLE_FMT_FLTP;
  s.sound->bit_rate = 160'000;
  s.sound->time_base = {1, filmSoundRate};
  s.soundTrack = s.open(s.sound);
  check(avio_open(&s.file->pb, path.c_str(), AVIO_FLAG_WRITE), "open the file");
  check(avformat_write_header(s.file, nullptr), "write");
  s.frame = av_frame_alloc();
  s.frame->width = width;
  s.frame->height = height;
  s.frame->format = s.pictures->pix_fmt;
  check(av_frame_get_buffer(s.frame, 0), "hold a picture");
  s.scaler = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, s.pictures->pix_fmt, SWS_BICUBIC, nullptr,
                            nullptr, nullptr);
}

FilmWriter::~FilmWriter() = default;

void FilmWriter::add(const Image& image) {
  State& s = *m_state;
  check(av_frame_make_writable(s.frame), "hold a picture");
  const uint8_t* rows[] = {
    reinterpret_cast<const uint8_t*>(image.pixels.data() + size_t(image.height - 1) * image.width)};
  const int strides[] = {-image.width * 4};  // the top row is the last one
  sws_scale(s.scaler, rows, strides, 0, image.height, s.frame->data, s.frame->linesize);
  s.frame->pts = s.count++;
  s.encode(s.pictures, s.pictureTrack, s.frame);
}

void FilmWriter::finish(std::span<const int16_t> sound) {
  State& s = *m_state;
  s.encode(s.pictures, s.pictureTrack, nullptr);
  const size_t piece = size_t(s.sound->frame_size) * filmSoundChannels;
  for (size_t at = 0; at < sound.size(); at += piece) {
    AVFrame* frame = av_frame_alloc();
    frame->nb_samples = static_cast<int>(std::min(piece, sound.size() - at)) / filmSoundChannels;
    frame->format = s.sound->sample_fmt;
    frame->ch_layout = s.sound->ch_layout;
    frame->sample_rate = filmSoundRate;
    check(av_frame_get_buffer(frame, 0), "hold sound");
    for (int channel = 0; channel < filmSoundChannels; ++channel)
      for (int i = 0; i < frame->nb_samples; ++i)
        reinterpret_cast<float*>(frame->data[channel])[i] =
          sound[at + size_t(i) * filmSoundChannels + channel] / 32768.0f;
    frame->pts = static_cast<int64_t>(at / filmSoundChannels);
    s.encode(s.sound, s.soundTrack, frame);
    av_frame_free(&frame);
  }
  s.encode(s.sound, s.soundTrack, nullptr);
  check(av_write_trailer(s.file), "finish the file");
}

}  // namespace platform
